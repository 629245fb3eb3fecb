import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type GestureResponderEvent,
  type LayoutRectangle,
  type NativeTouchEvent,
  PanResponder,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';

export interface DrawingSurfaceHandle {
  clear(): void;
  /** The drawing on a white background, as base64 text without a prefix. */
  toPngBase64(): Promise<string>;
}

export interface DrawingSurfaceProps {
  /** Called when a stroke has ended. */
  onStroke: () => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<DrawingSurfaceHandle>;
}

type Finger = NativeTouchEvent['identifier'];

/** Each finger draws a stroke of its own, and so does a hand that rests on the paper. */
interface Stroke {
  finger: Finger;
  path: string;
}

const strokeWidth = 4;

/** White paper for the customer's signature. */
export function DrawingSurface({ onStroke, style, ref }: DrawingSurfaceProps) {
  const svg = useRef<Svg>(null);
  const [strokes, setStrokes] = useState<readonly Stroke[]>([]);
  const [size, setSize] = useState<LayoutRectangle>();
  const latest = useRef(onStroke);
  latest.current = onStroke;

  const [hand] = useState(() => {
    const drawing = new Set<Finger>();
    /** The corner of the paper on the page. Only the first finger's position is reliably relative to it. */
    let corner = { x: 0, y: 0 };
    const draw = ({ nativeEvent }: GestureResponderEvent) => {
      for (const { identifier: finger, pageX, pageY } of nativeEvent.changedTouches) {
        const spot = `${round(pageX - corner.x)} ${round(pageY - corner.y)}`;
        const isNew = !drawing.has(finger);
        drawing.add(finger);
        setStrokes((before) => (isNew ? begin(before, finger, spot) : extend(before, finger, spot)));
      }
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: ({ nativeEvent: { pageX, pageY, locationX, locationY } }) => {
        drawing.clear();
        corner = { x: pageX - locationX, y: pageY - locationY };
      },
      onPanResponderStart: draw,
      onPanResponderMove: draw,
      onPanResponderEnd: ({ nativeEvent }) => {
        for (const { identifier } of nativeEvent.changedTouches) drawing.delete(identifier);
      },
      onPanResponderRelease: () => latest.current(),
      // The system has taken over the touch, for a call or for its own gesture. The stroke stays.
      onPanResponderTerminate: () => latest.current(),
    });
  });

  useImperativeHandle(ref, () => ({
    clear: () => setStrokes([]),
    toPngBase64: () =>
      new Promise((resolve, reject) => {
        if (!svg.current) return reject(new Error('The drawing is not shown'));
        svg.current.toDataURL((png) => resolve(png.replace(/^data:[^,]*,|\s/g, '')));
      }),
  }));

  return (
    <View
      {...hand.panHandlers}
      testID="drawingSurface"
      style={[styles.paper, style]}
      onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
    >
      <Svg ref={svg} width={size?.width ?? 0} height={size?.height ?? 0} style={styles.drawing}>
        <Rect width="100%" height="100%" fill="#ffffff" />
        {strokes.map(({ path }, index) => (
          <Path
            key={index}
            d={path}
            fill="none"
            stroke="#000000"
            strokeWidth={strokeWidth}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        ))}
      </Svg>
    </View>
  );
}

/** A line from the spot to itself, so that a short touch draws a dot. */
const begin = (strokes: readonly Stroke[], finger: Finger, spot: string): readonly Stroke[] => [
  ...strokes,
  { finger, path: `M${spot} L${spot}` },
];

function extend(strokes: readonly Stroke[], finger: Finger, spot: string): readonly Stroke[] {
  const latest = strokes.findLast((stroke) => stroke.finger === finger);
  // Some phones also report fingers that have not moved.
  if (!latest || latest.path.endsWith(`L${spot}`)) return strokes;
  return strokes.map((stroke) => (stroke === latest ? { finger, path: `${latest.path} L${spot}` } : stroke));
}

const round = (value: number) => Math.round(value * 10) / 10;

const styles = StyleSheet.create({
  paper: { backgroundColor: '#ffffff', overflow: 'hidden' },
  // Touches are measured from the view that receives them, which has to be the paper.
  drawing: { pointerEvents: 'none' },
});
