/*
 * Checks the content and colours of a badge that stands alone, and the position and presses of one
 * that wraps something.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { Badge } from './Badge';

afterEach(cleanup);

/**
 * Reads the computed colour, so the expected values are in the browser's rgba form rather than the
 * theme's.
 */
const background = (testID: string) => getComputedStyle(screen.getByTestId(testID)).backgroundColor;

it('shows a count, a dot without one, and the colour of its kind', () => {
  render(
    <>
      <Badge testID="unread" variant="information" badgeContent={12} />
      <Badge testID="mark" variant="notification" />
      <Badge testID="updated" status="error" />
    </>,
  );
  expect(screen.getByTestId('unread').textContent).toBe('12');
  expect(screen.getByTestId('mark').textContent).toBe('');
  expect(background('unread')).toBe('rgba(0, 70, 113, 1.00)');
  expect(background('mark')).toBe('rgba(221, 12, 41, 1.00)');
  // The error status has the same colour as a notification, which is also the default kind.
  expect(background('updated')).toBe(background('mark'));
});

it('lies over what it wraps, at its offsets, and reports its own presses', () => {
  const onPress = vi.fn();
  render(
    <Badge testID="count" badgeContent="3" position={{ vertical: -4, horizontal: 17 }} onPress={onPress}>
      <Text>button</Text>
    </Badge>,
  );
  // The offsets are on the box around the bubble, not on the bubble with the test ID, hence the
  // step to the parent.
  const corner = screen.getByTestId('count').parentElement as HTMLElement;
  expect(getComputedStyle(corner).top).toBe('-4px');
  // The press goes to the bubble, which has its own handler apart from the wrapped content.
  fireEvent.click(screen.getByTestId('count'));
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(screen.getByText('button')).toBeTruthy();
});
