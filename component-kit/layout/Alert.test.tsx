/*
 * Checks the looks of Alert for each kind of type, and which of its controls hide it. Visibility
 * is state inside the component, so the tests use `key` to choose between keeping an instance and
 * starting a new one.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import fluentIcons from '../icons/fluentIcons.json';
import { Alert } from './Alert';

afterEach(cleanup);

// A missing type looks like a warning. An unknown one, here the empty string, gets the success
// icon on a transparent background.
it.each([
  [undefined, 'ErrorCircleRegular', 'rgba(253, 250, 238, 1.00)'],
  ['info', 'InfoRegular', 'rgba(235, 248, 253, 1.00)'],
  ['error', 'ErrorCircleRegular', 'rgba(252, 236, 238, 1.00)'],
  ['success', 'CheckmarkCircleRegular', 'rgba(238, 248, 242, 1.00)'],
  ['', 'CheckmarkCircleRegular', 'rgba(0, 0, 0, 0.00)'],
] as const)('has the look of type "%s"', (type, glyph, background) => {
  render(<Alert type={type} message="You are offline" testID="offline" />);
  const alert = screen.getByTestId('offline');
  expect(getComputedStyle(alert).backgroundColor).toBe(background);
  expect(alert.querySelector('path')?.getAttribute('d')).toBe(fluentIcons[glyph].path);
});

it('hides itself for good by its link and its buttons, unless told to stay', () => {
  const onAction = vi.fn();
  const onPress = vi.fn();
  const alert = (key: string, closeAlert?: boolean) => (
    <Alert
      key={key}
      message="Late"
      action="Don't show again"
      onAction={onAction}
      actionButtons={[{ title: 'Call', onPress }]}
      closeAlert={closeAlert}
    />
  );
  const { rerender } = render(alert('staying', false));
  fireEvent.click(screen.getByTestId('alertAction'));
  fireEvent.click(screen.getByText('Call'));
  expect(screen.getByText('Late')).toBeTruthy();

  rerender(alert('first'));
  fireEvent.click(screen.getByTestId('alertAction'));
  expect(screen.queryByText('Late')).toBeNull();
  // The same key keeps the instance, and with it the hidden state.
  rerender(alert('first'));
  expect(screen.queryByText('Late')).toBeNull();

  rerender(alert('second'));
  fireEvent.click(screen.getByText('Call'));
  expect(screen.queryByText('Late')).toBeNull();
  // Two calls each: one from the notice that stayed, one from a notice that hid itself. Hiding
  // does not swallow the callback.
  expect([onAction, onPress].map((action) => action.mock.calls.length)).toEqual([2, 2]);
});

it('always hides itself by its close button', () => {
  const onClose = vi.fn();
  // `closeAlert` is false here to show that it has no say over the close button.
  render(<Alert message="Late" close closeAlert={false} onClose={onClose} />);
  fireEvent.click(screen.getByTestId('alertCloseButton'));
  expect(screen.queryByText('Late')).toBeNull();
  expect(onClose).toHaveBeenCalledTimes(1);
});
