/*
 * Guards the public surface of the kit: the number of exports, and the make-up of both themes.
 */
import { expect, it } from 'vitest';
import * as kit from './index';
import { themeRegistry } from './themes/themeRegistry';

it('exports every member with a value', () => {
  // Adding or removing an export means changing this number as well.
  expect(Object.keys(kit)).toHaveLength(99);
  expect(Object.entries(kit).filter(([, member]) => member === undefined)).toEqual([]);
});

it('holds the theme of every component in both themes, and the palette in the light one', () => {
  expect(Object.keys(themeRegistry)).toHaveLength(79);
  for (const theme of [kit.lightTheme, kit.darkTheme]) {
    // Compares the order too: registry keys first, then colors.
    expect(Object.keys(theme)).toEqual([...Object.keys(themeRegistry), 'colors']);
  }
  expect(kit.lightTheme.colors.palette.primary.main).toBe(kit.lightTheme.colors.primary);
  expect(kit.darkTheme.colors).toEqual({ primary: '#337CBB', disabled: '#5F5F5F' });
});
