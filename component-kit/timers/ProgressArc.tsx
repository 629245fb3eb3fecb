import type { ColorValue } from 'react-native';
import { Circle } from 'react-native-svg';

interface ProgressArcProps {
  /** The centre of the ring, the same across and down. */
  center: number;
  radius: number;
  width: number;
  color?: ColorValue;
  /** How much of the line shows, in the units of the drawing. */
  length: number;
  /** Where it begins, in degrees from twelve o'clock. */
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
  // Even an empty dash would leave a dot, the round end of its line.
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
