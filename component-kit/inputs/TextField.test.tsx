/*
 * Renders TextField into a DOM and checks what a user or a screen reader would get from it:
 * border, error message, password eye, keyboard, spoken name and disabled state. `field` and
 * `border` look the element up anew at each call, so they also hold after a rerender. Only the
 * keyboard table calls `keyboardOf` directly, without rendering.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { type ComponentProps, createRef } from 'react';
import { Text, type TextInputInstance } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { keyboardOf, TextField } from './TextField';

afterEach(cleanup);

const field = () => screen.getByTestId<HTMLInputElement>('textField');
/**
 * The border belongs to the box around the input, hence the parent element. The top edge stands
 * for all four.
 */
const border = () => {
  const { borderTopColor, borderTopWidth } = getComputedStyle(field().parentElement as HTMLElement);
  return `${borderTopWidth} ${borderTopColor}`;
};

const released = '1px rgba(189, 189, 189, 1.00)';
const focused = '2px rgba(0, 112, 180, 1.00)';
const wrong = '2px rgba(221, 12, 41, 1.00)';

it('marks its box while focused, and more strongly while in error', () => {
  const { rerender } = render(<TextField />);
  expect(border()).toBe(released);
  fireEvent.focus(field());
  expect(border()).toBe(focused);
  // A rerender keeps the same instance, so the field is still focused here. The error colour wins
  // because its styles come after those for focus.
  rerender(<TextField error />);
  expect(border()).toBe(wrong);
  rerender(<TextField />);
  fireEvent.blur(field());
  expect(border()).toBe(released);
});

// The message needs both the error flag and a text; either one alone shows nothing.
it.each<[ComponentProps<typeof TextField>, boolean]>([
  [{ helperText: 'Too short' }, false],
  [{ error: true }, false],
  [{ error: true, helperText: 'Too short' }, true],
])('with %o shows a message: %s', (props, isShown) => {
  render(<TextField {...props} />);
  expect(screen.queryByRole('alert') !== null).toBe(isShown);
  expect(screen.queryByText('Too short') !== null).toBe(isShown);
});

it('hides a password until its eye is pressed, and has no room for another element there', () => {
  render(<TextField type="password" endAdornment={<Text>end</Text>} />);
  expect(field().type).toBe('password');
  expect(screen.queryByText('end')).toBeNull();
  const eye = screen.getByTestId('passwordVisibilityButton');
  // Keeps the markup of the first icon, so that the press can be seen to change it.
  const openEye = eye.innerHTML;
  fireEvent.click(eye);
  expect(field().type).toBe('text');
  // Without a drawn path, a button that merely became empty would also pass the next check.
  expect(eye.querySelector('path')).not.toBeNull();
  expect(eye.innerHTML).not.toBe(openEye);
  fireEvent.click(eye);
  expect(field().type).toBe('password');
});

// The system is passed in, so both platforms are checked wherever the tests run. They differ for
// numbers and for a password whose text is shown.
it.each([
  ['text', false, 'default', 'default'],
  ['number', false, 'numeric', 'numbers-and-punctuation'],
  ['tel', false, 'phone-pad', 'phone-pad'],
  ['email', false, 'email-address', 'email-address'],
  ['password', false, 'default', 'default'],
  ['password', true, 'visible-password', 'default'],
] as const)('a field of type %s (text shown: %s) brings up its keyboard', (type, isShown, android, ios) => {
  expect(keyboardOf(type, isShown, 'android')).toBe(android);
  expect(keyboardOf(type, isShown, 'ios')).toBe(ios);
});

it('hands everything else on to the input, where it wins over the own value', () => {
  const onChangeText = vi.fn();
  const onFocus = vi.fn();
  const inputRef = createRef<TextInputInstance>();
  render(
    <TextField
      type="number"
      keyboardType="email-address"
      label="Code"
      labelStyle={{ color: 'red' }}
      maxLength={4}
      inputRef={inputRef}
      onFocus={onFocus}
      onChangeText={onChangeText}
    />,
  );
  // The type alone would give the numeric keyboard. The caller's `keyboardType` is spread after it
  // and wins, which the browser shows as an input of type email.
  expect(field().type).toBe('email');
  expect(field().maxLength).toBe(4);
  expect(screen.getByLabelText('Code')).toBe(field());
  expect(getComputedStyle(screen.getByText('Code')).color).toBe('rgba(255, 0, 0, 1.00)');
  inputRef.current?.focus();
  expect(document.activeElement).toBe(field());
  // Called without arguments: the field keeps the focus event to itself.
  expect(onFocus).toHaveBeenCalledExactlyOnceWith();
  fireEvent.change(field(), { target: { value: '12' } });
  expect(onChangeText).toHaveBeenCalledWith('12');
});

it('is read out by what stands at it, else by its identifier', () => {
  const { rerender } = render(<TextField testID="code" label="Vehicle" placeholder="ABC-123" />);
  const name = () => screen.getByTestId('code').getAttribute('aria-label');
  expect(name()).toBe('Vehicle');
  // A label equal to the test identifier counts as none, so the placeholder is read instead.
  rerender(<TextField testID="code" accessibilityLabel="code" placeholder="ABC-123" />);
  expect(name()).toBe('ABC-123');
  rerender(<TextField testID="code" />);
  expect(name()).toBe('code');
});

it('cannot be typed into while disabled', () => {
  render(<TextField disabled />);
  expect(field().readOnly).toBe(true);
});
