import { File, Paths } from 'expo-file-system';
import { pathOf } from './storedFiles';

const ownFolders = [Paths.cache.uri, Paths.document.uri].map((uri) => `${uri.replace(/\/$/, '')}/`);
const leadsOut = /(^|\/)(\.|%2e){2}(\/|$)/i;

/**
 * Deletes a picture that a camera or chooser has put into the app's own folders. Pictures elsewhere are the driver's
 * originals and stay. Succeeds when the file does not exist.
 */
export async function deleteTemporaryImage(uri: string): Promise<void> {
  const path = pathOf(uri.startsWith('/') ? `file://${uri}` : uri);
  if (leadsOut.test(path) || !ownFolders.some((folder) => path.startsWith(folder))) return;
  const file = new File(path);
  if (file.exists) file.delete();
}
