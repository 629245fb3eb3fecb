/*
 * Checks how the box shows its state, by glyph, colour, size and `aria-checked`, and which inputs
 * press it.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import fluentIcons from '../icons/fluentIcons.json';
import { CheckBox } from './CheckBox';

afterEach(cleanup);

// The third row sets both flags, since `indeterminate` counts only together with `checked`. `as
// const` keeps "small" a literal, as the type of `size` demands.
it.each([
  [{ checked: true }, fluentIcons.CheckboxCheckedFilled.path, '#0070B4', '24', 'true'],
  [{ checked: false, size: 'small' }, fluentIcons.CheckboxUncheckedRegular.path, '#757575', '16', 'false'],
  [
    { checked: true, indeterminate: true },
    fluentIcons.CheckboxIndeterminateRegular.path,
    '#0070B4',
    '24',
    'mixed',
  ],
] as const)('with %o shows its state', (props, path, color, size, state) => {
  render(<CheckBox {...props} />);
  const box = screen.getByRole('checkbox');
  expect(box.getAttribute('aria-checked')).toBe(state);
  expect(box.querySelector('svg')?.getAttribute('width')).toBe(size);
  expect(box.querySelector('path')?.getAttribute('d')).toBe(path);
  expect(box.querySelector('path')?.getAttribute('fill')).toBe(color);
});

it('is pressed by touch, Enter and the space bar, unless disabled', () => {
  const onPress = vi.fn();
  const { rerender } = render(<CheckBox checked={false} title="Absent" onPress={onPress} />);
  // Presses three times in all: a click on the title, then Enter and the space bar, each as a full
  // stroke of key down and key up.
  const press = () => {
    fireEvent.click(screen.getByText('Absent'));
    for (const key of ['Enter', ' ']) {
      fireEvent.keyDown(screen.getByRole('checkbox'), { key });
      fireEvent.keyUp(screen.getByRole('checkbox'), { key });
    }
  };
  press();
  expect(onPress).toHaveBeenCalledTimes(3);
  rerender(<CheckBox checked={false} title="Absent" onPress={onPress} disabled />);
  press();
  // The count is a running total, so an unchanged 3 means that none of the three presses got
  // through.
  expect(onPress).toHaveBeenCalledTimes(3);
});
