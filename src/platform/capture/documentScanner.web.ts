import { choosePictures } from './media';

/** A browser has no scanner, so the driver chooses a picture of the page. */
export async function scanDocument(_title: string): Promise<string[]> {
  const [page] = await choosePictures({ selectionLimit: 1 });
  if (!page) throw new Error('No page was scanned');
  return [page.uri];
}
