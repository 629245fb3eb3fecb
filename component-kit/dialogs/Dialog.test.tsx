/*
 * Checks Dialog together with its Backdrop: open by default, hidden by `open={false}`, and
 * otherwise left open until the caller acts.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { Dialog } from './Dialog';

afterEach(cleanup);

it('shows unless closed, and stays open when it is touched outside', () => {
  const { rerender } = render(
    <Dialog>
      <Text>Sign out?</Text>
    </Dialog>,
  );
  // No handlers are given, so neither this press nor the Escape key has anything to call.
  fireEvent.click(screen.getByTestId('backdrop'));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(screen.getByText('Sign out?')).toBeTruthy();
  rerender(
    <Dialog open={false}>
      <Text>Sign out?</Text>
    </Dialog>,
  );
  expect(screen.queryByText('Sign out?')).toBeNull();
});

it('closes by the back key where it closes by a touch outside', () => {
  const close = vi.fn();
  render(<Dialog onBackdropPress={close} />);
  fireEvent.keyDown(document.body, { key: 'Escape' });
  fireEvent.click(screen.getByTestId('backdrop'));
  // One call comes from the key and one from the press, because `onRequestClose` falls back to
  // `onBackdropPress`.
  expect(close).toHaveBeenCalledTimes(2);
});
