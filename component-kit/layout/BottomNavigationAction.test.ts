/*
 * Checks the width and text limit that labelRoom works out.
 */
import { expect, it } from 'vitest';
import { labelRoom } from './BottomNavigationAction';

// At 8 points a letter, "Tourplan" needs 8 × 8 × 1.3 = 83.2 at size 1.3; at size 2 the cap of 98
// applies.
it.each([
  ['Tourplan', 1, 64],
  ['Tourplan', 1.3, 83],
  ['Tourplan', 2, 98],
  ['Einstellungen', 1.3, 98],
  ['Eco', 1.3, 31],
])('the longest word of "%s" stays whole at a text size of %d', (label, fontScale, width) => {
  const { minWidth, largestLetters } = labelRoom(label, fontScale);
  expect(Math.round(minWidth)).toBe(width);
  const letters = Math.min(fontScale, largestLetters);
  // The letters grow only if the longest word still fits.
  expect(letters === 1 || label.length * 8 * letters <= minWidth + 0.01).toBe(true);
});
