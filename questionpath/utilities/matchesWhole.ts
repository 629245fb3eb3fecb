/** Whether the whole text fits the expression. One that cannot be read fits nothing. */
export function matchesWhole(regex: string, text: string): boolean {
  try {
    return new RegExp(`^(?:${regex})$`).test(text);
  } catch {
    return false;
  }
}
