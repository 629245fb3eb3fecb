/*
 * Checks the select in both its forms, the list under the button on a phone and the dialog on a
 * tablet. `addressees` builds one with two options, and the helpers below read its state from the
 * page.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { MenuItem } from '../layout/MenuItem';
import { Select } from './Select';

afterEach(cleanup);

function addressees(props: Partial<ComponentProps<typeof Select>> = {}) {
  return (
    <Select placeHolder="Choose" {...props}>
      {['Ana', 'Ben'].map((name, index) => (
        <MenuItem key={name} value={index}>
          <Text>{name}</Text>
        </MenuItem>
      ))}
    </Select>
  );
}

const button = () => screen.getByTestId('selectButton');
/**
 * Works for both forms, as the options are in the tree only while one of them is open.
 */
const isOpen = () => screen.queryByText('Ben') !== null;
const border = () => {
  const { borderTopColor, borderTopWidth } = getComputedStyle(button());
  return `${borderTopWidth} ${borderTopColor}`;
};

it('reports the value of the option, the first one included, and closes', () => {
  const onChange = vi.fn();
  render(addressees({ onChange }));
  fireEvent.click(button());
  fireEvent.click(screen.getByText('Ana'));
  // The first option has the value 0, which a check for truthiness on the way would lose.
  expect(onChange).toHaveBeenCalledExactlyOnceWith({ target: { value: 0 } });
  expect(isOpen()).toBe(false);
});

it('follows the caller only when the caller changes its mind', () => {
  const { rerender } = render(addressees({ open: true }));
  expect(isOpen()).toBe(true);
  fireEvent.click(button());
  rerender(addressees({ open: true }));
  // The press has closed the list, and the same `open` again does not undo that. It takes a change
  // to false and back to true.
  expect(isOpen()).toBe(false);
  rerender(addressees({ open: false }));
  rerender(addressees({ open: true }));
  expect(isOpen()).toBe(true);
  rerender(addressees({ open: false }));
  expect(isOpen()).toBe(false);
});

it('says on a phone when its list opens and closes', () => {
  const calls: string[] = [];
  render(addressees({ onOpen: () => calls.push('open'), onClose: () => calls.push('close') }));
  fireEvent.click(button());
  fireEvent.click(button());
  expect(calls).toEqual(['open', 'close']);
});

it('opens a dialog on a tablet, which closes by its button, by a press beside it and by Escape', () => {
  const onOpen = vi.fn();
  // One mock for both callbacks, so a single check at the end proves that a tablet calls neither.
  render(addressees({ device: 'tablet', onOpen, onClose: onOpen }));
  // Functions, because the elements to press exist only once the dialog is open.
  const ways = [
    () => fireEvent.click(screen.getByTestId('dialogTitleCloseButton')),
    () => fireEvent.click(screen.getByTestId('backdrop')),
    () => fireEvent.keyDown(document.body, { key: 'Escape' }),
    () => fireEvent.click(screen.getByText('Ben')),
  ];
  for (const close of ways) {
    // Proves that the previous way has closed the dialog. The check after the loop does so for the
    // last one.
    expect(screen.queryByText('Select option from below')).toBeNull();
    fireEvent.click(button());
    expect(screen.getByText('Select option from below')).toBeTruthy();
    close();
  }
  expect(isOpen()).toBe(false);
  expect(onOpen).not.toHaveBeenCalled();
});

it('shows an error until the list opens', () => {
  render(addressees({ error: 'Nobody chosen' }));
  expect(screen.getByRole('alert').textContent).toBe('Nobody chosen');
  expect(border()).toBe('2px rgba(221, 12, 41, 1.00)');
  fireEvent.click(button());
  // The error is still set, but the border of an open select takes precedence.
  expect(border()).toBe('1px rgba(0, 112, 180, 1.00)');
});

// `value` is shown as it is, without looking up an option. The last case overrides the default
// placeholder, so a single space is left.
it.each([
  [{ value: 'Ana' }, 'Ana'],
  [{}, 'Choose'],
  [{ placeHolder: undefined }, ' '],
])('with %o is titled "%s"', (props, title) => {
  render(addressees(props));
  expect(button().textContent).toBe(title);
});
