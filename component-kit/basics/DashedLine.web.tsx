import type { ReactElement } from 'react';
// @ts-expect-error: exists only in react-native-web.
import { unstable_createElement } from 'react-native';
import type { DashedLineProps } from './DashedLineProps';

const createElement = unstable_createElement as (tag: 'svg', props: object) => ReactElement;

/** Draws with the browser's own SVG, so that a first screen with a line does not load the drawing library. */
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
