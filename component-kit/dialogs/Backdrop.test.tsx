/*
 * Renders Backdrop into a DOM and checks what is shown and which callback runs. One mounted tree
 * goes from closed to open, so the later steps depend on the earlier ones.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { Backdrop } from './Backdrop';

afterEach(cleanup);

it('shows only while open and reports touches outside the content and close requests', () => {
  const onBackdropPress = vi.fn();
  const onRequestClose = vi.fn();
  const backdrop = (open?: boolean) => (
    <Backdrop open={open} onBackdropPress={onBackdropPress} onRequestClose={onRequestClose}>
      <Text>options</Text>
    </Backdrop>
  );
  // Without an argument `open` is undefined, which has to count as closed.
  const { rerender } = render(backdrop());
  expect(screen.queryByText('options')).toBeNull();

  rerender(backdrop(true));
  fireEvent.click(screen.getByText('options'));
  expect(onBackdropPress).not.toHaveBeenCalled();
  fireEvent.click(screen.getByTestId('backdrop'));
  expect(onBackdropPress).toHaveBeenCalledTimes(1);
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(onRequestClose).toHaveBeenCalledTimes(1);
  // The callbacks are mocks that leave `open` as it is, so the content has to stay after both
  // reports.
  expect(screen.getByText('options')).toBeTruthy();
});
