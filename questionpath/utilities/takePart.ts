/** A part of the text, counted from 0; without a length up to its end. What lies outside the text is left out. */
export function takePart(text: string, start: number, length?: number): string {
  if (length === undefined) return text.substring(start);
  return length > 0 ? text.substring(start, start + length) : '';
}
