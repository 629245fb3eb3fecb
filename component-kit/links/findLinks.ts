import Autolinker from 'autolinker';

export type LinkKind = 'url' | 'email' | 'phone' | 'latlng' | 'custom';

export interface TextPiece {
  /** Absent for plain text between the links. */
  kind?: LinkKind;
  text: string;
  /** The address to open. For a "custom" link the digits, for plain text empty. */
  target: string;
}

/** An additional kind of link. */
export interface LinkMatcher {
  kind: 'latlng' | 'custom';
  pattern: RegExp;
  toTarget: (text: string) => string;
}

interface FoundLink extends TextPiece {
  offset: number;
}

/** Latitude and longitude with decimals: "51.2194,4.4025". */
export const coordinatesMatcher: LinkMatcher = {
  kind: 'latlng',
  pattern:
    /(?<![\d.])[-+]?(?:90(?:\.0+)?|[1-8]?\d\.\d+), *[-+]?(?:180(?:\.0+)?|(?:1[0-7]\d|\d{1,2})\.\d+)(?!\d|\.[\d.]*\d)/g,
  toTarget: (text) => `https://www.google.com/maps/search/?api=1&query=${text.replace(/[ +]/g, '')}`,
};

/** Eight or more digits in a row, such as telephone and trip numbers. */
export const longNumberMatcher: LinkMatcher = {
  kind: 'custom',
  pattern: /\d{8,}/g,
  toTarget: (text) => text,
};

/**
 * Splits a text into its links and the text between them. Joined, the pieces are the original text. Digits in an
 * address or a position are no telephone number. Digits in a telephone number are no separate link: without the country
 * or area code, the driver would call somebody else.
 */
export function findLinks(text: string, extraMatchers: readonly LinkMatcher[] = []): TextPiece[] {
  const extra = (kind: LinkKind) => extraMatchers.filter((matcher) => matcher.kind === kind).map(finderOf);
  const finders = [findAddresses, ...extra('latlng'), findPhoneNumbers, ...extra('custom')];
  return finders.reduce<TextPiece[]>(
    (pieces, find) => pieces.flatMap((piece) => (piece.kind ? piece : cut(piece.text, find(piece.text)))),
    text === '' ? [] : [plain(text)],
  );
}

function findAddresses(text: string): FoundLink[] {
  return Autolinker.parse(text, { urls: true, email: true, phone: false })
    .filter((match) => match.type === 'email' || /^https?:/i.test(match.getAnchorHref()))
    .map((match) => ({
      kind: match.type === 'email' ? 'email' : 'url',
      text: match.getMatchedText(),
      target: match.getAnchorHref(),
      offset: match.getOffset(),
    }));
}

function findPhoneNumbers(text: string): FoundLink[] {
  return Autolinker.parse(text, { urls: false, email: false, phone: true }).map((match) => ({
    kind: 'phone',
    text: match.getMatchedText(),
    target: match.getAnchorHref(),
    offset: match.getOffset(),
  }));
}

function finderOf({ kind, pattern, toTarget }: LinkMatcher): (text: string) => FoundLink[] {
  return (text) =>
    Array.from(text.matchAll(pattern), (match) => ({
      kind,
      text: match[0],
      target: toTarget(match[0]),
      offset: match.index,
    }));
}

function cut(text: string, links: readonly FoundLink[]): TextPiece[] {
  const pieces: TextPiece[] = [];
  let position = 0;
  for (const { offset, ...link } of links) {
    if (offset > position) pieces.push(plain(text.slice(position, offset)));
    pieces.push(link);
    position = offset + link.text.length;
  }
  if (position < text.length) pieces.push(plain(text.slice(position)));
  return pieces;
}

function plain(text: string): TextPiece {
  return { text, target: '' };
}
