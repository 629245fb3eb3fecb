/*
 * Renders a header with two groups of actions and checks the order of the buttons, their handlers
 * and the status.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { PageHeader } from './PageHeader';

afterEach(cleanup);

it('offers the actions of a group in their order, and only those that are given', () => {
  const [save, cancel, more] = [vi.fn(), vi.fn(), vi.fn()];
  render(
    <PageHeader
      title="Trip 4711"
      statusChip="Delayed"
      actions={[
        { altAction2: { action: 'More', onPress: more } },
        {
          altAction1: { action: 'Cancel', onPress: cancel },
          mainAction: { action: 'Save', onPress: save },
        },
      ]}
    />,
  );
  // "More" comes first because its group does. "Save" precedes "Cancel" although it is written
  // after it, since the order within a group is fixed by the component and not by the object.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual([
    'More',
    'Save',
    'Cancel',
  ]);
  fireEvent.click(screen.getByText('Save'));
  expect([save, cancel, more].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 0]);
  expect(screen.getByText('Delayed')).toBeTruthy();
});
