import { CameraView } from 'expo-camera';
import { takePhoto } from './media';

/** Pixels. Enough for small print. */
const longestSide = 2000;

/**
 * Opens the system's document scanner, which scans one page after another. Returns the paths of the pictures without
 * "file://", none when the driver closes the scanner. The system chooses the scanner's title.
 */
export async function scanDocument(_title: string): Promise<string[]> {
  const pages = CameraView.isDocumentScannerAvailable
    ? ((await CameraView.scanDocumentAsync())?.pages ?? [])
    : await photographPage();
  return pages.map((page) => page.replace(/^file:\/\//, ''));
}

/** For Android devices without Google's services, which have no document scanner. */
async function photographPage(): Promise<string[]> {
  const photos = await takePhoto({ maxWidth: longestSide, maxHeight: longestSide });
  return photos.map(({ uri }) => uri);
}
