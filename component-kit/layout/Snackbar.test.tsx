/*
 * Checks when and why `Snackbar` calls `onClose`. Fake timers stand in for the clock, so each test
 * moves the time forward itself and can look one millisecond before and at the expected moment.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Snackbar, type SnackbarProps } from './Snackbar';

const onClose = vi.fn();
/**
 * `act` lets React handle state changes and effects set off by the timers before the test goes on.
 */
const pass = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));
const bar = (props?: Partial<SnackbarProps>) => (
  <Snackbar open message="Sent" action="View" closeButtonAvailable onClose={onClose} {...props} />
);

beforeEach(() => {
  vi.useFakeTimers();
  onClose.mockReset();
});

// Unmounting comes first, so that the bar clears its timer while the fake clock that created it is
// still in place.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

// The total is 500 to open, the duration, and up to 500 to close. The default 4000 gives 5000. The
// closing time is never longer than the duration, so 250 gives 500 + 250 + 250 = 1000.
it.each([
  [undefined, 5000],
  [3000, 4000],
  [250, 1000],
])('asks to close after %s ms and the time to open and to close', (autoHideDuration, total) => {
  render(bar({ autoHideDuration }));
  pass(total - 1);
  expect(onClose).not.toHaveBeenCalled();
  pass(1);
  expect(onClose).toHaveBeenCalledExactlyOnceWith({ reason: 'timeout' });
});

// The press at 4900 cancels the timeout due at 5000 and starts 500 of its own. Silence 499 later,
// at 5399, proves the cancelling. The second press changes nothing.
it.each([
  ['snackbarActionButton', 'actionclick'],
  ['snackbarCloseButton', 'clickaway'],
])('reports a press of %s once, and stays until its caller closes it', (button, reason) => {
  render(bar());
  pass(4900);
  fireEvent.click(screen.getByTestId(button));
  fireEvent.click(screen.getByTestId(button));
  pass(499);
  expect(onClose).not.toHaveBeenCalled();
  pass(10_000);
  expect(onClose).toHaveBeenCalledExactlyOnceWith({ reason });
  expect(screen.getByText('Sent')).toBeTruthy();
});

// Closing unmounts the inner bar, which drops its timer. The 3000 already spent do not count for
// the next showing, which again needs the full 5000.
it('counts each showing anew, and none that its caller ended', () => {
  const { rerender } = render(bar({ open: false }));
  pass(10_000);
  rerender(bar());
  pass(3000);
  rerender(bar({ open: false }));
  pass(10_000);
  expect(onClose).not.toHaveBeenCalled();
  rerender(bar());
  pass(4999);
  expect(onClose).not.toHaveBeenCalled();
  pass(1);
  expect(onClose).toHaveBeenCalledTimes(1);
});
