/** Keeps some characters at both ends and replaces the rest by stars. At least a part of a short text is hidden. */
export function getHiddenText(text: string, start: number, end: number, stars?: number): string {
  const isShort = start + end >= text.length;
  const keptStart = text.slice(0, isShort ? Math.floor(text.length / 2) : start);
  const keptEnd = text.slice(text.length - Math.min(isShort ? 1 : end, text.length));
  const hidden = stars || Math.max(0, text.length - keptStart.length - keptEnd.length);
  return `${keptStart}${'*'.repeat(hidden)}${keptEnd}`;
}
