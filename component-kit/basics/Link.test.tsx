/*
 * Renders a link and reads its computed colour at rest, while pressed and when disabled. One
 * `onClick` mock serves the whole test, so its call count carries over from the enabled link to
 * the disabled one.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Link } from './Link';

afterEach(cleanup);

it('is underlined, darker while pressed, and grey and dead when disabled', () => {
  const onClick = vi.fn();
  const color = () => getComputedStyle(screen.getByText('Forgot password')).color;
  const { rerender } = render(<Link onClick={onClick}>Forgot password</Link>);
  expect(getComputedStyle(screen.getByText('Forgot password')).textDecorationLine).toBe('underline');
  expect(color()).toBe('rgba(0, 112, 180, 1.00)');
  // Key down without key up holds the pressed state, so that the darker colour can be read before
  // the release.
  fireEvent.keyDown(screen.getByRole('button'), { key: 'Enter' });
  expect(color()).toBe('rgba(0, 70, 113, 1.00)');
  fireEvent.keyUp(screen.getByRole('button'), { key: 'Enter' });
  fireEvent.click(screen.getByText('Forgot password'));
  expect(onClick).toHaveBeenCalledTimes(1);
  rerender(
    <Link onClick={onClick} disabled>
      Forgot password
    </Link>,
  );
  fireEvent.click(screen.getByText('Forgot password'));
  // Still 1: the click on the disabled link added nothing.
  expect(onClick).toHaveBeenCalledTimes(1);
  expect(color()).toBe('rgba(158, 158, 158, 1.00)');
});
