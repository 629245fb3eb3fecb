import { makeDir } from '@/platform/files/files';
import { copyFile, pathIn } from '@/platform/files/storedFiles';

/**
 * Copies a file of the camera or the file chooser into a folder of the driver's documents, and gives its new address.
 * The system may delete the original at any time.
 */
export async function keepFile(uri: string, folder: string, name: string): Promise<string> {
  const path = pathIn(folder, name);
  await makeDir(folder);
  await copyFile(uri, path);
  return path.startsWith('file://') ? path : `file://${path}`;
}
