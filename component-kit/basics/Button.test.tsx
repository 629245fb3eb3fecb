/*
 * Renders Button into a DOM and reads back computed styles, roles and calls, so theme tables, size
 * tables and press handling are checked together. Colours are compared as text, so the expected
 * values need the exact `rgba(…)` spelling, down to the two decimals of the alpha. No theme is
 * passed in, so the numbers are those `useTheme` gives on its own.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Button } from './Button';

// The cases share the testID "save" and the text "Save". A tree left from the case before would
// make `getByTestId` find two elements and throw.
afterEach(cleanup);

const colorOf = (element: HTMLElement) => getComputedStyle(element).color;
const backgroundOf = (element: HTMLElement) => getComputedStyle(element).backgroundColor;

it.each([
  ['contained', 'rgba(0, 112, 180, 1.00)', 'rgba(255, 255, 255, 1.00)'],
  ['containedDestructive', 'rgba(221, 12, 41, 1.00)', 'rgba(255, 255, 255, 1.00)'],
  ['outlined', 'rgba(255, 255, 255, 1.00)', 'rgba(48, 48, 48, 1.00)'],
  ['clear', 'rgba(0, 0, 0, 0.00)', 'rgba(0, 112, 180, 1.00)'],
])('draws the variant %s', (variant, background, color) => {
  // The label comes in as children here, while the other cases use `title`, so both ways are
  // covered.
  render(
    <Button variant={variant} testID="save">
      Save
    </Button>,
  );
  expect(backgroundOf(screen.getByTestId('save'))).toBe(background);
  expect(colorOf(screen.getByText('Save'))).toBe(color);
});

it.each(['contained', 'containedDestructive', 'text'])(
  'is grey and takes no press when disabled (%s)',
  (variant) => {
    const onPress = vi.fn();
    render(<Button disabled variant={variant} title="Save" testID="save" onPress={onPress} />);
    fireEvent.click(screen.getByTestId('save'));
    expect(onPress).not.toHaveBeenCalled();
    expect(colorOf(screen.getByText('Save'))).toBe('rgba(158, 158, 158, 1.00)');
    if (variant !== 'text') {
      expect(backgroundOf(screen.getByTestId('save'))).toBe('rgba(237, 237, 237, 1.00)');
    }
  },
);

// "huge" has no entry in the size tables, so its row expects the medium values, 36px and 14px.
it.each([
  ['small', '32px', '14px'],
  ['large', '44px', '20px'],
  ['huge', '36px', '14px'],
])('is as high as its size %s says', (size, minHeight, fontSize) => {
  render(<Button size={size} title="Save" testID="save" />);
  expect(getComputedStyle(screen.getByTestId('save'))).toMatchObject({ minHeight });
  expect(getComputedStyle(screen.getByText('Save'))).toMatchObject({ fontSize });
});

it('takes presses, and shows a spinner in place of its label', () => {
  const onPress = vi.fn();
  const { rerender } = render(<Button title="Save" testID="save" onPress={onPress} />);
  fireEvent.click(screen.getByText('Save'));
  expect(onPress).toHaveBeenCalledTimes(1);
  // In a browser it is a real button, which handles the keyboard itself.
  expect(screen.getByTestId('save').tagName).toBe('BUTTON');
  rerender(<Button loading title="Save" testID="save" />);
  expect(screen.queryByText('Save')).toBeNull();
  // The spinner is `aria-hidden`, so a search by role finds it only with `hidden: true`.
  expect(screen.getByRole('progressbar', { hidden: true })).toBeTruthy();
});
