/*
 * Draws a full track, the arc for the share above it, then the marks, and lays the children over
 * the middle. The view box equals the size in points, so callers can position marks in the same
 * units. A share above 1 is cut to a full ring.
 */
import type { ReactNode } from 'react';
import { type ColorValue, StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { ProgressArc } from './ProgressArc';

interface RingProps {
  /** The diameter including the line. */
  size: number;
  width: number;
  /** 0 to 1. */
  share: number;
  color?: ColorValue;
  trackColor?: ColorValue;
  rotation?: number;
  hasFlatEnds?: boolean;
  /** Drawn on the ring, in the same units. */
  marks?: ReactNode;
  /** Shown in the middle. */
  children?: ReactNode;
}

export function Ring({
  size,
  width,
  share,
  color,
  trackColor,
  rotation,
  hasFlatEnds,
  marks,
  children,
}: RingProps) {
  const center = size / 2;
  // A stroke lies half on each side of its radius. With a size of 96 and a width of 8 the radius
  // is 44, so the outer edge is at 48 and nothing is clipped.
  const radius = (size - width) / 2;
  return (
    <View style={{ width: size, height: size }}>
      <Svg width={size} height={size} viewBox={`0 0 ${size} ${size}`}>
        <Circle cx={center} cy={center} r={radius} fill="none" stroke={trackColor} strokeWidth={width} />
        <ProgressArc
          center={center}
          radius={radius}
          width={width}
          color={color}
          length={2 * Math.PI * radius * Math.min(1, share)}
          rotation={rotation}
          hasFlatEnds={hasFlatEnds}
        />
        {marks}
      </Svg>
      <View style={[StyleSheet.absoluteFill, styles.middle]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({ middle: { alignItems: 'center', justifyContent: 'center' } });
