/*
 * Renders a group with one string segment and one record segment, and checks the marks and the
 * reported index.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { ButtonGroup } from './ButtonGroup';

afterEach(cleanup);

it('marks the selected segment and reports the index of the pressed one', () => {
  const onPress = vi.fn();
  const buttons = ['Load', { element: () => <Text>Unload</Text> }];
  render(<ButtonGroup buttons={buttons} selectedIndex={0} onPress={onPress} />);
  expect(screen.getAllByRole('radio').map((segment) => segment.getAttribute('aria-checked'))).toEqual([
    'true',
    'false',
  ]);
  // The click lands on the Text that the record rendered and bubbles up to its segment, index 1.
  fireEvent.click(screen.getByText('Unload'));
  expect(onPress).toHaveBeenCalledWith(1);
});
