/*
 * Draws one horizontal dashed stroke with react-native-svg, centred at half the thickness so that
 * its full width fits the box.
 */
import Svg, { Line } from 'react-native-svg';
import type { DashedLineProps } from './DashedLineProps';

/**
 * With round ends the line starts half a thickness in, since the first end reaches back by that
 * much.
 */
export function DashedLine({ color, thickness, dash, gap, hasRoundEnds }: DashedLineProps) {
  return (
    <Svg width="100%" height={thickness}>
      <Line
        x1={hasRoundEnds ? thickness / 2 : 0}
        x2="100%"
        y1={thickness / 2}
        y2={thickness / 2}
        stroke={color}
        strokeWidth={thickness}
        strokeLinecap={hasRoundEnds ? 'round' : 'butt'}
        strokeDasharray={[dash, gap]}
      />
    </Svg>
  );
}
