import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Size } from './MarkerCanvas';

interface MarkerSpotProps {
  /** The size of the drawing. */
  field: Size;
  /** The top left corner of the place, in the units of the drawing. */
  at: { x: number; y: number };
  size: Size;
  /** Degrees, clockwise. */
  rotation?: number;
  children?: ReactNode;
}

/**
 * Holds an icon or a letter in the middle of its place, whatever its own size. It is moved there from the
 * middle of the drawing, since distances from the left become distances from the right in some languages.
 */
export function MarkerSpot({ field, at, size, rotation = 0, children }: MarkerSpotProps) {
  const translateX = at.x + (size.width - field.width) / 2;
  const translateY = at.y + (size.height - field.height) / 2;
  return (
    <View
      style={[
        StyleSheet.absoluteFill,
        styles.spot,
        { transform: [{ translateX }, { translateY }, { rotate: `${rotation}deg` }] },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ spot: { alignItems: 'center', justifyContent: 'center' } });
