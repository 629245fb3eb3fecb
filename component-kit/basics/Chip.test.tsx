/*
 * Renders chips and checks their colours, their presses, what stands before the label and when
 * they can be deleted. Elements are found by label text or testID, and styles are read as the DOM
 * computes them.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { Chip } from './Chip';

afterEach(cleanup);

/**
 * Turns the `size` it receives into a width. The test sets no size on it, so the 20px it reads
 * must have come from the chip.
 */
const Avatar = ({ size }: { size?: number }) => <View testID="avatar" style={{ width: size }} />;

const colorsOf = (label: string) => {
  const text = screen.getByText(label);
  // The background sits on the direct parent of the label. Another wrapper between the two would
  // make this read the wrong element.
  const body = text.parentElement as HTMLElement;
  return [getComputedStyle(body).backgroundColor, getComputedStyle(text).color];
};

// Disabled wins over "warning", outlined wins over "error", and the unknown "purple" gets the
// default colours.
it.each<[ComponentProps<typeof Chip>, string, string]>([
  [{ color: 'success' }, 'rgba(183, 226, 198, 1.00)', 'rgba(48, 48, 48, 1.00)'],
  [{ color: 'warning', disabled: true }, 'rgba(237, 237, 237, 1.00)', 'rgba(158, 158, 158, 1.00)'],
  [{ color: 'error', variant: 'outlined' }, 'rgba(255, 255, 255, 1.00)', 'rgba(48, 48, 48, 1.00)'],
  [{ color: 'purple' }, 'rgba(245, 245, 245, 1.00)', 'rgba(48, 48, 48, 1.00)'],
])('with %o is drawn on %s in %s', (props, background, text) => {
  render(<Chip label="Done" {...props} />);
  expect(colorsOf('Done')).toEqual([background, text]);
});

it('takes no press while it is disabled', () => {
  const onClick = vi.fn();
  const { rerender } = render(<Chip label="Done" onClick={onClick} disabled />);
  fireEvent.click(screen.getByText('Done'));
  expect(onClick).not.toHaveBeenCalled();
  rerender(<Chip label="Done" onClick={onClick} />);
  fireEvent.click(screen.getByText('Done'));
  expect(onClick).toHaveBeenCalledTimes(1);
});

it('shows the avatar in place of the icon, at the size of the chip', () => {
  render(<Chip label="Ana" size="small" avatar={<Avatar />} icon={<Icon testID="icon">person</Icon>} />);
  expect(getComputedStyle(screen.getByTestId('avatar')).width).toBe('20px');
  expect(screen.queryByTestId('icon')).toBeNull();
});

it.each([
  ['default', 1],
  ['info', 0],
])('of colour %s can be deleted %d times', (color, times) => {
  const onDelete = vi.fn();
  render(<Chip label="Done" color={color} onDelete={onDelete} />);
  const glyph = screen.queryByTestId('chipDelete');
  // With "info" there is no delete control although `onDelete` is passed, so nothing is clicked
  // and 0 calls are expected. For "default" a missing control still fails the test, since one call
  // is expected.
  if (glyph) fireEvent.click(glyph);
  expect(onDelete).toHaveBeenCalledTimes(times);
});
