/*
 * Checks which optional parts `ListItemAdvanced` draws and how its arrow shares the space with a
 * right component. The status test also runs on `CardHeader`, so both components must keep the
 * same rule for the chip.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { CardHeader } from '../layout/CardHeader';
import { ListItemAdvanced } from './ListItemAdvanced';

// The status test runs twice, and a first tree left mounted would still show its chip to the
// second run.
afterEach(cleanup);

it.each([
  ['row', ListItemAdvanced],
  ['card header', CardHeader],
])('shows the status of a %s only beside a subtitle', (_, Component) => {
  const { rerender } = render(<Component title="Trip 12" statusChip="New" />);
  expect(screen.queryByText('New')).toBeNull();
  rerender(<Component title="Trip 12" subtitle="Ghent" statusChip="New" />);
  expect(screen.getByText('New')).toBeTruthy();
});

it('draws a button for each action that it is given', () => {
  const onPress = vi.fn();
  // Only the last of the three possible buttons is given, so the two absent ones must leave
  // nothing behind.
  render(<ListItemAdvanced title="Trip 12" actions={[{ altAction2: { action: 'Refuse', onPress } }]} />);
  expect(screen.getAllByRole('button')).toHaveLength(1);
  fireEvent.click(screen.getByText('Refuse'));
  expect(onPress).toHaveBeenCalledTimes(1);
});

it('lays the arrow over a right component, which still takes presses', () => {
  const { container, rerender } = render(<ListItemAdvanced showChevron />);
  // Climbs from the drawing past the view of `ListItemChevron` to the box around it, which carries
  // the position. Another wrapper around the icon would shift this path.
  const arrowBox = () => container.querySelector('svg')?.parentElement?.parentElement as HTMLElement;
  expect(getComputedStyle(arrowBox()).position).not.toBe('absolute');
  rerender(<ListItemAdvanced showChevron rightComponent={<Text>12 min</Text>} />);
  expect(getComputedStyle(arrowBox())).toMatchObject({ position: 'absolute', pointerEvents: 'none' });
});
