/*
 * Checks the presses and colours of the button, and that its text follows the variant in both
 * directions.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { Fab } from './Fab';

afterEach(cleanup);

/**
 * The props are spread last, so a case can replace any default, such as the variant.
 */
const fab = (props: object) => (
  <Fab
    testID="fab"
    variant="extended"
    extendedText="New"
    icon={<Icon>add</Icon>}
    color="primary"
    {...props}
  />
);

it('takes presses and draws icon and text in one colour, grey when disabled', () => {
  const onPress = vi.fn();
  const { rerender } = render(fab({ onPress }));
  fireEvent.click(screen.getByTestId('fab'));
  expect(getComputedStyle(screen.getByText('New')).color).toBe('rgba(255, 255, 255, 1.00)');
  // The icon is written without a colour, so this white must have come from the button.
  expect(screen.getByTestId('fab').querySelector('path')?.getAttribute('fill')).toBe('#FFFFFF');
  rerender(fab({ onPress, disabled: true }));
  fireEvent.click(screen.getByTestId('fab'));
  // Still one call: the second click came while the button was disabled.
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(getComputedStyle(screen.getByTestId('fab')).backgroundColor).toBe('rgba(237, 237, 237, 1.00)');
});

it('loses its text when it turns round, and gets it back', () => {
  const { rerender } = render(fab({}));
  rerender(fab({ variant: 'rounded' }));
  expect(screen.queryByText('New')).toBeNull();
  rerender(fab({}));
  expect(screen.getByText('New')).toBeTruthy();
});
