/*
 * Checks which kinds of links are found in a message, and above all how its last word switches
 * positions and long numbers on or off.
 */
import { expect, it } from 'vitest';
import { findMessageLinks } from './findMessageLinks';

/**
 * Pieces of plain text have no kind and drop out, leaving the links in their order.
 */
const kinds = (text: string) => findMessageLinks(text).flatMap(({ kind }) => kind ?? []);

// "tomorrow" has 8 letters, more than 7, and so lets the number count; "now" is too short. A comma
// without a dot, as in "a,b", rules numbers out, and so does a mail or web address at the end.
it.each([
  ['Park at 51.2194,4.4025', ['latlng']],
  ['Park at 51.2194,4.4025 now', []],
  ['Order 12345678', ['custom']],
  ['Order 1234567', []],
  ['Order 12345678 for 0123456789', ['custom', 'custom']],
  ['Order 12345678 tomorrow', ['custom']],
  ['Order 12345678 a,b', []],
  ['Order 12345678 or mail dispatch@depot.eu', ['email']],
  ['Park at 51.2194,4.4025, see www.depot.eu', ['url']],
])('finds in "%s" the links %j: the last word decides on positions and long numbers', (text, expected) => {
  // Telephone numbers are links with any last word.
  expect(kinds(text).filter((kind) => kind !== 'phone')).toEqual(expected);
});
