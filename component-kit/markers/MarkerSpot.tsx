import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Size } from './MarkerCanvas';

interface MarkerSpotProps {
  /** The size of the drawing in its units. */
  field: Size;
  /** The upper left corner of the spot, in the units of the drawing. */
  at: { x: number; y: number };
  size: Size;
  /** Degrees, clockwise. */
  rotation?: number;
  children?: ReactNode;
}

/**
 * Centres an icon or a letter of any size on a spot of the drawing. It is moved from the middle of the drawing, because
 * distances from the left are mirrored in some languages.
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
