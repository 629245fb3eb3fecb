import { File, Paths } from 'expo-file-system';
import { pathOf } from './storedFiles';

const ownFolders = [Paths.cache.uri, Paths.document.uri].map((uri) => `${uri.replace(/\/$/, '')}/`);
const leadsOut = /(^|\/)(\.|%2e){2}(\/|$)/i;

/**
 * Deletes a picture that a camera or chooser has put into the app's own folders. A picture anywhere else is the
 * driver's original and stays. A file that is gone already is no failure.
 */
export async function deleteTemporaryImage(uri: string): Promise<void> {
  const path = pathOf(uri.startsWith('/') ? `file://${uri}` : uri);
  if (leadsOut.test(path) || !ownFolders.some((folder) => path.startsWith(folder))) return;
  const file = new File(path);
  if (file.exists) file.delete();
}
