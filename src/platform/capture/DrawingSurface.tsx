import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type GestureResponderEvent,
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

interface Size {
  width: number;
  height: number;
}
const nothing: Size = { width: 0, height: 0 };

/** At most 1. Before the paper is laid out it has no size. */
const getScale = (paper: Size, drawing: Size) =>
  Math.min(1, paper.width / drawing.width, paper.height / drawing.height) || 1;

/**
 * White paper for the customer's signature. A tablet that lay before him turns when he hands it back: the drawing is
 * then shown smaller if the paper has become too narrow for it, since the picture holds only what is on the paper.
 */
export function DrawingSurface({ onStroke, style, ref }: DrawingSurfaceProps) {
  const svg = useRef<Svg>(null);
  const [strokes, setStrokes] = useState<readonly Stroke[]>([]);
  const [paper, setPaper] = useState(nothing);
  /** How far the strokes reach from the corner of the paper. */
  const [drawing, setDrawing] = useState(nothing);
  const scale = getScale(paper, drawing);
  const visible = { width: paper.width / scale, height: paper.height / scale };
  const latest = useRef({ onStroke, scale, visible });
  latest.current = { onStroke, scale, visible };

  const [hand] = useState(() => {
    const fingers = new Set<Finger>();
    /** The corner of the paper on the page. Only the first finger's position is reliably relative to it. */
    let corner = { x: 0, y: 0 };
    const draw = ({ nativeEvent }: GestureResponderEvent) => {
      for (const { identifier: finger, pageX, pageY } of nativeEvent.changedTouches) {
        const { scale, visible } = latest.current;
        const [x, y] = [round((pageX - corner.x) / scale), round((pageY - corner.y) / scale)];
        const spot = `${x} ${y}`;
        const isNew = !fingers.has(finger);
        fingers.add(finger);
        setStrokes((before) => (isNew ? begin(before, finger, spot) : extend(before, finger, spot)));
        // A finger can leave the paper.
        setDrawing(({ width, height }) => ({
          width: Math.max(width, Math.min(x + strokeWidth, visible.width)),
          height: Math.max(height, Math.min(y + strokeWidth, visible.height)),
        }));
      }
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: ({ nativeEvent: { pageX, pageY, locationX, locationY } }) => {
        fingers.clear();
        corner = { x: pageX - locationX, y: pageY - locationY };
      },
      onPanResponderStart: draw,
      onPanResponderMove: draw,
      onPanResponderEnd: ({ nativeEvent }) => {
        for (const { identifier } of nativeEvent.changedTouches) fingers.delete(identifier);
      },
      onPanResponderRelease: () => latest.current.onStroke(),
      // The system has taken over the touch, for a call or for its own gesture. The stroke stays.
      onPanResponderTerminate: () => latest.current.onStroke(),
    });
  });

  useImperativeHandle(ref, () => ({
    clear() {
      setStrokes([]);
      setDrawing(nothing);
    },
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
      onLayout={({ nativeEvent }) => setPaper(nativeEvent.layout)}
    >
      <Svg
        ref={svg}
        width={paper.width}
        height={paper.height}
        viewBox={`0 0 ${visible.width} ${visible.height}`}
        style={styles.drawing}
      >
        <Rect {...visible} fill="#ffffff" />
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
