import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type LayoutRectangle,
  PanResponder,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';

export interface DrawingSurfaceHandle {
  clear(): void;
  /** The drawing on its white ground, as base64 text without a prefix. */
  toPngBase64(): Promise<string>;
}

export interface DrawingSurfaceProps {
  /** A stroke was drawn to its end. */
  onStroke: () => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<DrawingSurfaceHandle>;
}

const strokeWidth = 4;

/** White paper that the customer signs on. */
export function DrawingSurface({ onStroke, style, ref }: DrawingSurfaceProps) {
  const svg = useRef<Svg>(null);
  const [strokes, setStrokes] = useState<readonly string[]>([]);
  const [size, setSize] = useState<LayoutRectangle>();
  const latest = useRef(onStroke);
  latest.current = onStroke;

  const [hand] = useState(() => {
    const extend = (x: number, y: number) =>
      setStrokes((before) => [...before.slice(0, -1), `${before.at(-1)} L${round(x)} ${round(y)}`]);
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: ({ nativeEvent: { locationX: x, locationY: y } }) => {
        // The line back to its own start makes a mere touch a dot.
        const start = `${round(x)} ${round(y)}`;
        setStrokes((before) => [...before, `M${start} L${start}`]);
      },
      onPanResponderMove: ({ nativeEvent: { locationX, locationY } }) => extend(locationX, locationY),
      onPanResponderRelease: () => latest.current(),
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
        {strokes.map((path, index) => (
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

const round = (value: number) => Math.round(value * 10) / 10;

const styles = StyleSheet.create({
  paper: { backgroundColor: '#ffffff', overflow: 'hidden' },
  // Touches are measured from the corner of the view that takes them: it has to be the paper.
  drawing: { pointerEvents: 'none' },
});
