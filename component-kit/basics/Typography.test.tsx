/*
 * Checks the font size of variants, the precedence of the caller's style and the line count
 * reported through `onTextLayout`. Tests that depend on measured sizes replace the getters of
 * `HTMLElement.prototype`.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Typography } from './Typography';

afterEach(() => {
  cleanup();
  // Puts the real getters back, since a mocked one on the shared prototype would reach the tests
  // that follow.
  vi.restoreAllMocks();
});

it.each([
  ['h6', '18px'],
  ['body', '16px'],
  [undefined, '16px'],
])('draws the variant %s at %s', (variant, fontSize) => {
  render(<Typography variant={variant}>Rest</Typography>);
  expect(getComputedStyle(screen.getByText('Rest'))).toMatchObject({ fontSize });
});

it('lets the style of the caller win', () => {
  render(<Typography style={[{ color: 'rgb(1, 2, 3)' }, { fontSize: 30 }]}>Rest</Typography>);
  expect(getComputedStyle(screen.getByText('Rest'))).toMatchObject({
    color: 'rgba(1, 2, 3, 1.00)',
    fontSize: '30px',
  });
});

it('reports how many lines the text needs, once for each number', () => {
  // The count is this height divided by the line height, rounded, which gives the 3 expected
  // below. `numberOfLines` does not cap it at 2.
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(66);
  const counts: number[] = [];
  const text = (words: string) => (
    <Typography numberOfLines={2} onTextLayout={({ nativeEvent }) => counts.push(nativeEvent.lines.length)}>
      {words}
    </Typography>
  );
  const { rerender } = render(text('Rest'));
  rerender(text('Rest again'));
  // The second render measures 3 again, equal to the number already reported, so no second call
  // follows.
  expect(counts).toEqual([3]);
});

it('draws a text that has no room at all', () => {
  vi.spyOn(HTMLElement.prototype, 'scrollWidth', 'get').mockReturnValue(66);
  // No width but some content counts as 0 lines. Dividing 66 by 0 would give Infinity, and an
  // array of that length cannot be built.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(0);
  render(<Typography onTextLayout={() => {}}>Rest</Typography>);
  expect(screen.getByText('Rest')).toBeTruthy();
});
