/*
 * Checks that the sheet and its caller can disagree for a while: the driver closes it, and the
 * next render by the caller decides again.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { DropdownSheet } from './DropdownSheet';

afterEach(cleanup);

const sheet = (props = {}) => (
  <DropdownSheet {...props}>
    <Text>content</Text>
  </DropdownSheet>
);
/**
 * The content leaves the tree when the sheet is down, so its presence tells the state.
 */
const isUp = () => screen.queryByText('content') !== null;

it('goes down by its close button and comes up again when its caller still wants it', () => {
  const onClose = vi.fn();
  const { rerender } = render(sheet({ onClose }));
  expect(isUp()).toBe(true);
  fireEvent.click(screen.getByTestId('dropdownSheetCloseButton'));
  expect(isUp()).toBe(false);
  expect(onClose).toHaveBeenCalledExactlyOnceWith();
  // The same properties again: the effect runs after every render, so even an unchanged
  // `isVisible` raises the sheet.
  rerender(sheet({ onClose }));
  expect(isUp()).toBe(true);
  rerender(sheet({ onClose, isVisible: false }));
  expect(isUp()).toBe(false);
  // Closing through `isVisible` reports to `onClose` just as the button does.
  expect(onClose).toHaveBeenCalledTimes(2);
});

it('closes by a press outside when it shows no button', () => {
  render(sheet({ hideCancel: true }));
  expect(screen.queryByTestId('dropdownSheetCloseButton')).toBeNull();
  fireEvent.click(screen.getByTestId('backdrop'));
  expect(isUp()).toBe(false);
});
