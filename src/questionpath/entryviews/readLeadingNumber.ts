/** The number that a text begins with, such as 12 for "12abc". */
export function readLeadingNumber(text: string): number | undefined {
  const [number] = /^\s*[+-]?(\d+(\.\d*)?|\.\d+)/.exec(text) ?? [];
  // Without the sign of -0.
  return number === undefined ? undefined : Number(number) + 0;
}
