/*
 * Checks the check box from outside: which glyph, colour and size it draws, what it announces, and
 * which inputs call `onPress`. Glyphs are compared by their path data from the icon file, because
 * the drawing carries no name.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import fluentIcons from '../icons/fluentIcons.json';
import { ListItemCheckBox } from './ListItemCheckBox';

afterEach(cleanup);

const box = () => screen.getByTestId('listItemCheckBox');

// The last case shows that `indeterminate` counts only together with `checked`: alone it gives the
// empty box and "false", not "mixed".
it.each([
  [{ checked: false }, 'CheckboxUncheckedRegular', '#757575', 'false'],
  [{ checked: true }, 'CheckboxCheckedFilled', '#0070B4', 'true'],
  [{ checked: true, indeterminate: true }, 'CheckboxIndeterminateRegular', '#0070B4', 'mixed'],
  [{ checked: false, indeterminate: true }, 'CheckboxUncheckedRegular', '#757575', 'false'],
] as const)('draws %o', (state, glyph, color, ariaChecked) => {
  // "medium" must give a width of 32. The red colours are passed in to show that they change
  // nothing.
  render(<ListItemCheckBox {...state} size="medium" checkedColor="red" uncheckedColor="red" />);
  const drawing = box().querySelector('svg');
  expect(drawing?.getAttribute('width')).toBe('32');
  expect(drawing?.querySelector('path')?.getAttribute('d')).toBe(fluentIcons[glyph].path);
  expect(drawing?.querySelector('path')?.getAttribute('fill')).toBe(color);
  expect(box().getAttribute('aria-checked')).toBe(ariaChecked);
});

it('is pressed by a touch and by the space bar', () => {
  const onPress = vi.fn();
  render(<ListItemCheckBox checked={false} title="Pallets" onPress={onPress} />);
  fireEvent.click(screen.getByText('Pallets'));
  fireEvent.keyDown(box(), { key: ' ' });
  // One call comes from the click on the title and one from the space key, which already acts on
  // key down.
  expect(onPress).toHaveBeenCalledTimes(2);
});
