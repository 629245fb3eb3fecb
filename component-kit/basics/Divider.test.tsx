/*
 * Checks the solid line and its hint by computed style, and the dashed one by the attributes of
 * its SVG line.
 */
import { cleanup, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, it } from 'vitest';
import { Divider } from './Divider';

afterEach(cleanup);

it('draws a line of one pixel, and a hint beneath it', () => {
  render(<Divider testID="line" subHeader="Times are local" />);
  expect(getComputedStyle(screen.getByTestId('line'))).toMatchObject({
    height: '1px',
    backgroundColor: 'rgba(224, 224, 224, 1.00)',
  });
  expect(getComputedStyle(screen.getByText('Times are local')).color).toBe('rgba(117, 117, 117, 1.00)');
});

// Round ends add the thickness of 2 to the gap, so 8 becomes 10. The empty style in the last row
// has no radius, so the ends are flat and 6 and 4 stay as they are.
it.each<[ComponentProps<typeof Divider>['dashOptions'], string, string]>([
  [undefined, 'round', '0.01,6'],
  [{ gap: 8 }, 'round', '0.01,10'],
  [{ length: 6, style: {} }, 'butt', '6,4'],
])('dashes with %o have %s ends and the pattern %s', (dashOptions, ends, pattern) => {
  const { container } = render(<Divider variant="dashed" dashOptions={dashOptions} />);
  const line = container.querySelector('line');
  expect(line?.getAttribute('stroke-linecap')).toBe(ends);
  expect(line?.getAttribute('stroke-dasharray')).toBe(pattern);
});
