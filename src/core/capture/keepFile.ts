import { makeDir } from '@/platform/files/files';
import { copyFile, pathIn } from '@/platform/files/storedFiles';

/**
 * Copies what a camera or chooser has given into a folder of the driver's documents, and gives its address there: the
 * system may empty the other's folder at any time.
 */
export async function keepFile(uri: string, folder: string, name: string): Promise<string> {
  const path = pathIn(folder, name);
  await makeDir(folder);
  await copyFile(uri, path);
  return path.startsWith('file://') ? path : `file://${path}`;
}
