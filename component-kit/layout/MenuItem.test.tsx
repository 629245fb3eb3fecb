/*
 * Checks what a press on a `MenuItem` reports to its caller, and that a disabled one reports
 * nothing.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { MenuItem } from './MenuItem';

afterEach(cleanup);

// A truthiness test on `value` would lose the 0, which is a valid choice here.
it('reports its value, also one that counts as false', () => {
  const onPress = vi.fn();
  render(
    <MenuItem value={0} onPress={onPress}>
      <Text>Last 24 hours</Text>
    </MenuItem>,
  );
  fireEvent.click(screen.getByText('Last 24 hours'));
  expect(onPress).toHaveBeenCalledExactlyOnceWith({ target: { value: 0 } });
});

it('takes no press while disabled', () => {
  const onPress = vi.fn();
  // The given `testID` replaces the default one on the pressable part, so the click lands there.
  render(<MenuItem disabled testID="reply" onPress={onPress} />);
  fireEvent.click(screen.getByTestId('reply'));
  expect(onPress).not.toHaveBeenCalled();
});
