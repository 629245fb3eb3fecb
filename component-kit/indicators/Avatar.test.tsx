/*
 * Checks what an avatar shows, how large it is, and when it acts as a button.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Avatar } from './Avatar';

afterEach(cleanup);

it('shows the initials where there is no picture, and a picture in their place', () => {
  const avatar = (uri?: string) => <Avatar testID="driver" title="JD" source={{ uri }} />;
  const { rerender } = render(avatar());
  // A source whose uri is undefined counts as no picture, so the initials appear.
  expect(screen.getByTestId('driver').textContent).toBe('JD');
  // Rendering again with a uri swaps the initials for the image, which has no text.
  rerender(avatar('file:///driver.jpg'));
  expect(screen.getByTestId('driver').textContent).toBe('');
});

it('has the size of its name, with a mark when it can be changed', () => {
  render(<Avatar testID="driver" size="large" variant="variant" isEdit title="JD" />);
  // The mark grows with the avatar: the large one of 56 pixels gets the large mark of 24.
  expect(getComputedStyle(screen.getByTestId('driver')).width).toBe('56px');
  expect(getComputedStyle(screen.getByTestId('avatarEditMark')).width).toBe('24px');
});

it('is a button only with something to do', () => {
  const onPress = vi.fn();
  const { rerender } = render(<Avatar icon={{ name: 'StopRegular', type: 'icomoon' }} />);
  expect(screen.queryByRole('button')).toBeNull();
  rerender(<Avatar title="JD" onPress={onPress} />);
  fireEvent.click(screen.getByRole('button'));
  expect(onPress).toHaveBeenCalledTimes(1);
});
