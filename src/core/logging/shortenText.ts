/** Enough to tell what a text is. A whole picture in a log file would push out the lines of days. */
const longest = 2000;

/** The beginning of a long text, with its length. */
export function shortenText(text: string, limit = longest): string {
  return text.length > limit ? `${text.slice(0, limit)}... (${text.length} characters)` : text;
}
