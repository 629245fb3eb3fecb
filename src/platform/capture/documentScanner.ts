import { CameraView } from 'expo-camera';
import { takePhoto } from './media';

/** In pixels: small print can still be read. */
const longestSide = 2000;

/**
 * Opens the system's document scanner, which takes one page after the other. Gives the paths of their pictures, without
 * "file://"; rejects when the driver closes the scanner. The system words the scanner's title itself.
 */
export async function scanDocument(_title: string): Promise<string[]> {
  const pages = CameraView.isDocumentScannerAvailable
    ? ((await CameraView.scanDocumentAsync())?.pages ?? [])
    : await photographPage();
  if (pages.length === 0) throw new Error('No page was scanned');
  return pages.map((page) => page.replace(/^file:\/\//, ''));
}

/** An Android device without Google's services has no such scanner. */
async function photographPage(): Promise<string[]> {
  const photos = await takePhoto({ maxWidth: longestSide, maxHeight: longestSide });
  return photos.map(({ uri }) => uri);
}
