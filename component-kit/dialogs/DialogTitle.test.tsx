/*
 * Checks the colours of DialogTitle for several types, and its close button. Colours are compared
 * as exact strings of the computed style, so a change in their format fails the tests as well as a
 * change of colour.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { DialogTitle } from './DialogTitle';

afterEach(cleanup);

const colorOf = (element: HTMLElement) => getComputedStyle(element).color;
const backgroundOf = (element: HTMLElement) => getComputedStyle(element).backgroundColor;

// The last row is a type without a colour of its own; it has to look the same as 'default'.
it.each([
  ['default', 'rgba(255, 255, 255, 1.00)'],
  ['warning', 'rgba(232, 191, 41, 1.00)'],
  ['error', 'rgba(221, 12, 41, 1.00)'],
  ['unheard of', 'rgba(255, 255, 255, 1.00)'],
])('keeps a legible title on a bar of type "%s"', (type, background) => {
  render(<DialogTitle title="Stop driving" type={type} testID="bar" />);
  expect(backgroundOf(screen.getByTestId('bar'))).toBe(background);
  const title = screen.getByText('Stop driving');
  // The title keeps this colour on a white ground for all four types, so its contrast does not
  // depend on the bar.
  expect(colorOf(title)).toBe('rgba(0, 112, 180, 1.00)');
  expect(backgroundOf(title.parentElement as HTMLElement)).toBe('rgba(255, 255, 255, 1.00)');
});

it('closes by its close button, which can be left out', () => {
  const onClose = vi.fn();
  const { rerender } = render(<DialogTitle title="Options" onClose={onClose} />);
  fireEvent.click(screen.getByTestId('dialogTitleCloseButton'));
  expect(onClose).toHaveBeenCalledTimes(1);
  rerender(<DialogTitle title="Options" leftIcon={false} />);
  expect(screen.queryByTestId('dialogTitleCloseButton')).toBeNull();
});
