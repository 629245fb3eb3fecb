import type { ReactNode } from 'react';
import { type ColorValue, StyleSheet, View } from 'react-native';
import Svg, { G } from 'react-native-svg';

export interface Size {
  width: number;
  height: number;
}

interface MarkerCanvasProps {
  /** The size on the screen. */
  box: Size;
  /** The size in the units of the drawing, which is scaled to the box and centred. */
  field: Size;
  outline?: ColorValue;
  /** The shapes. */
  drawing: ReactNode;
  /** Icons and texts, placed over the shapes by `MarkerSpot`. */
  children?: ReactNode;
}

export function MarkerCanvas({ box, field, outline = 'none', drawing, children }: MarkerCanvasProps) {
  const scale = Math.min(box.width / field.width, box.height / field.height);
  return (
    <View style={[styles.box, box]}>
      <Svg
        width={box.width}
        height={box.height}
        viewBox={`0 0 ${field.width} ${field.height}`}
        style={StyleSheet.absoluteFill}
      >
        <G fill="none" stroke={outline} strokeWidth={1}>
          {drawing}
        </G>
      </Svg>
      <View style={[styles.overlay, field, { transform: [{ scale }] }]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  overlay: { flexShrink: 0, pointerEvents: 'none' },
});
