import { rm } from 'node:fs/promises';
import { resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import { documentsFolder } from './files.node';

export async function deleteTemporaryImage(uri: string): Promise<void> {
  const path = resolve(uri.startsWith('file:') ? fileURLToPath(uri) : uri);
  if (path.startsWith(resolve(documentsFolder) + sep)) await rm(path, { force: true });
}
