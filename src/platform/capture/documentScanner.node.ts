/** For tests: the page, or the pages, that the scanner gives at each opening, and the titles that it was opened with. */
export const documentScanner: { pages: (string | string[])[]; titles: string[] } = { pages: [], titles: [] };

export async function scanDocument(title: string): Promise<string[]> {
  documentScanner.titles.push(title);
  const pages = documentScanner.pages.shift();
  if (pages === undefined) throw new Error('No page was scanned');
  return [pages].flat();
}
