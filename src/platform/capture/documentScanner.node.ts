/** For tests: the page or pages that each opening of the scanner gives, and the titles with which it was opened. */
export const documentScanner: { pages: (string | string[])[]; titles: string[] } = { pages: [], titles: [] };

export async function scanDocument(title: string): Promise<string[]> {
  documentScanner.titles.push(title);
  return [documentScanner.pages.shift() ?? []].flat();
}
