import type { ReactElement } from 'react';
// @ts-expect-error: known to browsers alone.
import { unstable_createElement } from 'react-native';
import type { DashedLineProps } from './DashedLineProps';

const createElement = unstable_createElement as (tag: 'svg', props: object) => ReactElement;

/** The browser's own drawing: a first screen with a plain line needs no drawing library. */
export function DashedLine({ color, thickness, dash, gap, hasRoundEnds }: DashedLineProps) {
  return createElement('svg', {
    width: '100%',
    height: thickness,
    children: (
      <line
        x1={hasRoundEnds ? thickness / 2 : 0}
        x2="100%"
        y1={thickness / 2}
        y2={thickness / 2}
        stroke={color as string}
        strokeWidth={thickness}
        strokeLinecap={hasRoundEnds ? 'round' : 'butt'}
        strokeDasharray={`${dash},${gap}`}
      />
    ),
  });
}
