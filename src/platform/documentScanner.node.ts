/** For tests: paths of the pages that the scanner gives next, and the titles that it was opened with. */
export const documentScanner: { pages: string[]; titles: string[] } = { pages: [], titles: [] };

export async function scanDocument(title: string): Promise<string> {
  documentScanner.titles.push(title);
  const page = documentScanner.pages.shift();
  if (page === undefined) throw new Error('No page was scanned');
  return page;
}
