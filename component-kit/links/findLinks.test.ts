/*
 * Checks how `findLinks` splits a text into links and plain pieces. Most cases run with both extra
 * matchers and compare only the links, through a helper that drops the plain text. The last test
 * looks at all pieces, to show that nothing is lost.
 */
import { describe, expect, it } from 'vitest';
import { coordinatesMatcher, findLinks, longNumberMatcher } from './findLinks';

const extras = [coordinatesMatcher, longNumberMatcher];
/**
 * Turns each link into a `[kind, text, target]` triple. Plain pieces have no `kind` and vanish
 * here.
 */
const links = (text: string, matchers = extras) =>
  findLinks(text, matchers).flatMap(({ kind, text: found, target }) => (kind ? [[kind, found, target]] : []));

// The cases also fix the order of the finders: digits within an address, a phone number or a
// position must not come out as a "custom" link, although they are eight or longer.
describe('findLinks', () => {
  it.each([
    ['see www.depot.eu/12345678 now', 'url', 'www.depot.eu/12345678', 'http://www.depot.eu/12345678'],
    ['HTTPS://depot.eu', 'url', 'HTTPS://depot.eu', 'HTTPS://depot.eu'],
    ['mail dispatch@depot.eu.', 'email', 'dispatch@depot.eu', 'mailto:dispatch@depot.eu'],
    ['call (555) 666-7777', 'phone', '(555) 666-7777', 'tel:5556667777'],
    ['call +32475123456', 'phone', '+32475123456', 'tel:+32475123456'],
    ['call +49 171 12345678', 'phone', '+49 171 12345678', 'tel:+4917112345678'],
    ['order 12345678', 'custom', '12345678', '12345678'],
    [
      'stop at 51.2194, 4.4025.',
      'latlng',
      '51.2194, 4.4025',
      'https://www.google.com/maps/search/?api=1&query=51.2194,4.4025',
    ],
    [
      'stop at -33.86881234,151.20931234',
      'latlng',
      '-33.86881234,151.20931234',
      'https://www.google.com/maps/search/?api=1&query=-33.86881234,151.20931234',
    ],
  ])('finds the link in "%s"', (text, kind, found, target) => {
    expect(links(text)).toEqual([[kind, found, target]]);
  });

  // Addresses with a scheme other than http or https are dropped, "1234567" is one digit short of
  // a long number, and "3,50" has no decimal points for a position.
  it.each(['intent://scan', 'file:///etc/hosts', 'foo://bar', 'javascript:alert(1)', '1234567', '3,50', ''])(
    'leaves "%s" plain text',
    (text) => {
      expect(links(text)).toEqual([]);
    },
  );

  it('finds coordinates and long numbers only when asked', () => {
    expect(links('51.2194,4.4025', []).map(([kind]) => kind)).not.toContain('latlng');
    expect(links('order 123456789012345678', [])).toEqual([]);
  });

  // The ".1" at the end spoils the second coordinate only after all the digits were read. The
  // pattern must then give up without trying each digit as a new start, or the test would take far
  // too long. Other kinds may still match the digits, so only "latlng" is ruled out.
  it('reads a text that is full of digits in no time', () => {
    const long = '5'.repeat(400_000);
    expect(links(`1.5,2.${long}.1`).map(([kind]) => kind)).not.toContain('latlng');
  });

  // Spaces at both ends, angle brackets and a line break must survive too. The kinds come out in
  // the order of the text, not in the order in which the finders ran.
  it('loses no character between the links', () => {
    const text = ' a www.x.eu <b@x.eu> 12345678\n51.2194,4.4025 & +32 470 12 34 56 ';
    const pieces = findLinks(text, extras);
    expect(pieces.map((piece) => piece.text).join('')).toBe(text);
    expect(pieces.flatMap(({ kind }) => kind ?? [])).toEqual(['url', 'email', 'custom', 'latlng', 'phone']);
  });
});
