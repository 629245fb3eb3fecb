import type { ColorValue } from 'react-native';
import { Circle } from 'react-native-svg';

interface ProgressArcProps {
  /** The centre of the ring, for both axes. */
  center: number;
  radius: number;
  width: number;
  color?: ColorValue;
  /** The length of the visible line in the units of the drawing. */
  length: number;
  /** The start in degrees, clockwise from the top. */
  rotation?: number;
  hasFlatEnds?: boolean;
}

/** Part of a ring, clockwise. */
export function ProgressArc({
  center,
  radius,
  width,
  color,
  length,
  rotation = 0,
  hasFlatEnds = false,
}: ProgressArcProps) {
  // An empty dash would still have round ends, and be a dot.
  if (!(length > 0)) return null;
  const circumference = 2 * Math.PI * radius;
  return (
    <Circle
      cx={center}
      cy={center}
      r={radius}
      fill="none"
      stroke={color}
      strokeWidth={width}
      strokeLinecap={hasFlatEnds ? 'butt' : 'round'}
      strokeDasharray={[circumference, circumference]}
      strokeDashoffset={Math.max(0, circumference - length)}
      transform={`rotate(${rotation - 90} ${center} ${center})`}
    />
  );
}
