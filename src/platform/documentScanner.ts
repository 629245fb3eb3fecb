import { CameraView } from 'expo-camera';

/**
 * Opens the system's document scanner for one page. Gives the path of the page's picture, without "file://"; rejects
 * when the driver closes the scanner. The system words the scanner's title itself.
 */
export async function scanDocument(_title: string): Promise<string> {
  const page = (await CameraView.scanDocumentAsync())?.pages[0];
  if (!page) throw new Error('No page was scanned');
  return page.replace(/^file:\/\//, '');
}
