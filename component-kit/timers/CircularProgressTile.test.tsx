/*
 * Renders the tile and checks the texts of the wide layout, and that a press handler decides
 * whether it can be pressed.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { CircularProgressTile } from './CircularProgressTile';

afterEach(cleanup);

const time = { contentType: 'time', content: { timePassed: '03:20', timeTotal: '09:00' } };

it('writes the passed and the whole time beside the circle of a wide tile', () => {
  render(<CircularProgressTile layout="BIG" title="Driving" {...time} />);
  expect(screen.getByText('Current: 03:20')).toBeTruthy();
  expect(screen.getByText('Max: 09:00')).toBeTruthy();
  // Exactly one match shows that the title is not repeated inside the circle.
  expect(screen.getAllByText('Driving')).toHaveLength(1);
});

it('can be pressed only with something to do', () => {
  const onPress = vi.fn();
  const { rerender } = render(<CircularProgressTile testID="tile" {...time} />);
  expect(screen.getByTestId('tile').getAttribute('aria-disabled')).toBe('true');
  rerender(<CircularProgressTile testID="tile" {...time} onPress={onPress} />);
  fireEvent.click(screen.getByTestId('tile'));
  // One call with an empty argument list: the press event must not reach the handler.
  expect(onPress.mock.calls).toEqual([[]]);
});
