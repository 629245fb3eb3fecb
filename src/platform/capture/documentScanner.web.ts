import { choosePictures } from './media';

/** A browser has no scanner, so the driver chooses a picture of the page. */
export async function scanDocument(_title: string): Promise<string[]> {
  const pages = await choosePictures({ selectionLimit: 1 });
  return pages.map(({ uri }) => uri);
}
