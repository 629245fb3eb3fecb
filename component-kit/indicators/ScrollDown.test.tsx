/*
 * Checks that the button is absent until asked for, and that its badge is hidden without being
 * removed.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { ScrollDown } from './ScrollDown';

afterEach(cleanup);

it('draws nothing unless visible', () => {
  const { container } = render(<ScrollDown size="small" />);
  expect(container.textContent).toBe('');
  // An empty text alone would also fit an empty wrapper, so no element may be left either.
  expect(container.querySelector('*')).toBeNull();
});

it('leads down from the button and from its count, which shows only when asked for', () => {
  const onPress = vi.fn();
  const button = (isBadge: boolean) => (
    <ScrollDown visible size="small" badgeContent="3" isBadge={isBadge} onPress={onPress} />
  );
  const { rerender } = render(button(false));
  // The badge stays in the tree, which is why it is found here and only its `display` changes.
  expect(getComputedStyle(screen.getByTestId('scrollDownBadge')).display).toBe('none');
  rerender(button(true));
  expect(getComputedStyle(screen.getByTestId('scrollDownBadge')).display).toBe('flex');
  fireEvent.click(screen.getByTestId('scrollDownButton'));
  fireEvent.click(screen.getByText('3'));
  // One press on the button and one on the count, which passes its click up to the same handler.
  expect(onPress).toHaveBeenCalledTimes(2);
});
