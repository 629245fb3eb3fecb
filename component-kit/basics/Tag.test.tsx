/*
 * Renders tags and reads their computed styles: first the colours and the font size, then the
 * element that carries the left padding.
 */
import { cleanup, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, it } from 'vitest';
import { Tag } from './Tag';

afterEach(cleanup);

// Each row holds the props and the expected background, text colour and font size. The first
// leaves out the size and gets medium. The last names a colour the theme lacks, so the background
// is transparent and the text has the primary colour.
it.each<[ComponentProps<typeof Tag>, string, string, string]>([
  [{ color: 'warningInvert' }, 'rgba(249, 168, 37, 1.00)', 'rgba(51, 51, 51, 1.00)', '14.22px'],
  [
    { color: 'successWithDarkGreen', type: 'grade', size: 'large' },
    'rgba(46, 125, 50, 1.00)',
    'rgba(255, 255, 255, 1.00)',
    '16px',
  ],
  [{ color: 'mauve', type: 'grade', size: 'small' }, 'rgba(0, 0, 0, 0.00)', 'rgba(51, 51, 51, 1.00)', '12px'],
])('with %o is drawn on %s in %s of %s', (props, backgroundColor, color, fontSize) => {
  render(<Tag testID="tag" label="A" {...props} />);
  expect(getComputedStyle(screen.getByTestId('tag'))).toMatchObject({ backgroundColor });
  expect(getComputedStyle(screen.getByText('A'))).toMatchObject({ color, fontSize });
});

// Without an icon the label has 8px and the tag none; with one, the tag has 4px and the label
// none.
it.each([
  [undefined, '8px', '0px'],
  ['local-shipping', '0px', '4px'],
])('with the icon %s has the padding on the right element', (icon, ofLabel, ofTag) => {
  render(<Tag testID="tag" label="New" icon={icon} />);
  expect(getComputedStyle(screen.getByText('New')).paddingLeft).toBe(ofLabel);
  expect(getComputedStyle(screen.getByTestId('tag')).paddingLeft).toBe(ofTag);
});
