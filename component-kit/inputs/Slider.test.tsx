/*
 * Checks the slider's arithmetic in both reading directions. A press at 50 of 200 points is a
 * quarter of the bar from the left, so 25, or 75 when the bar begins at the right.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Slider } from './Slider';

afterEach(() => {
  cleanup();
  document.documentElement.dir = '';
});

it.each([
  ['ltr', [25, 60, 40]],
  ['rtl', [75, 40, 60]],
])('follows a press and the arrow keys from where the page begins (%s)', (direction, values) => {
  document.documentElement.dir = direction;
  const onValueChange = vi.fn();
  render(<Slider value={50} maximumValue={100} onValueChange={onValueChange} />);
  const bar = screen.getByRole('slider');
  // Elements have no size in a test, so the bar gets its width here.
  const { __reactLayoutHandler: layOut } = bar as unknown as Record<string, (event: object) => void>;
  act(() => layOut?.({ nativeEvent: { layout: { width: 200 } } }));

  fireEvent.mouseDown(bar, { button: 0, buttons: 1, clientX: 50 });
  fireEvent.mouseUp(bar, { button: 0, clientX: 50 });
  for (const key of ['ArrowRight', 'ArrowLeft', 'Enter']) fireEvent.keyDown(bar, { key });

  // `value` stays 50 throughout, so each arrow key counts from there: 60 and 40. Enter adds no
  // call.
  expect(onValueChange.mock.calls.flat()).toEqual(values);
});
