/*
 * Checks the order, the callbacks and the warning colour of the buttons that DialogActions
 * renders, finding them by their default test ids.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { DialogActions } from './DialogActions';

afterEach(cleanup);

it('has the main button first, which the row puts at its end, and the other after it', () => {
  const onAction = vi.fn();
  const onAltAction = vi.fn();
  render(<DialogActions action="Send" onAction={onAction} altAction="Cancel" onAltAction={onAltAction} />);
  // The roles are returned in document order, so this checks the order of rendering and not the
  // place on the screen.
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual(['Send', 'Cancel']);
  fireEvent.click(screen.getByTestId('dialogActionButton'));
  // The counts [1, 0] show that the main button ran its own callback and not the other one.
  expect([onAction, onAltAction].map((action) => action.mock.calls.length)).toEqual([1, 0]);
  fireEvent.click(screen.getByTestId('dialogAltActionButton'));
  expect(onAltAction).toHaveBeenCalledTimes(1);
});

it('warns by its colour of what cannot be taken back, and can be disabled', () => {
  const onAction = vi.fn();
  const { rerender } = render(<DialogActions type="error" action="Delete" onAction={onAction} />);
  const button = screen.getByTestId('dialogActionButton');
  // No theme provider is rendered, so this is the destructive colour of the theme that `useTheme`
  // gives without one.
  expect(getComputedStyle(button).backgroundColor).toBe('rgba(221, 12, 41, 1.00)');
  rerender(<DialogActions type="error" action="Delete" onAction={onAction} disableAction />);
  fireEvent.click(button);
  expect(onAction).not.toHaveBeenCalled();
});
