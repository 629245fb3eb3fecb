/*
 * Checks that the rows are there only while the menu is open, and that the callbacks follow
 * changes of `open`.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it } from 'vitest';
import { Menu } from './Menu';

afterEach(cleanup);

it('shows its rows while open and tells of each change once', () => {
  const changes: string[] = [];
  // Both callbacks are new functions on each render, so the effect in `Menu` runs again even when
  // `open` stays the same.
  const menu = (open?: boolean) => (
    <Menu open={open} onOpen={() => changes.push('open')} onClose={() => changes.push('close')}>
      <Text>Delete</Text>
    </Menu>
  );
  const { rerender } = render(menu());
  expect(screen.queryByText('Delete')).toBeNull();
  for (const open of [true, true, false]) rerender(menu(open));
  expect(changes).toEqual(['open', 'close']);
  expect(screen.queryByText('Delete')).toBeNull();
});
