import { File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import { pathIn } from './storedFiles';

/**
 * Shows a stored file: an iPhone by itself, Android in the app that it has for that kind. Rejects when there is none.
 * `ending` is what the name of such a file ends with, if this one's does not.
 */
export async function openFile(path: string, mimeType?: string, ending?: string): Promise<void> {
  const file = new File(path);
  const isNamedWell = !ending || file.name.toLowerCase().endsWith(`.${ending}`);
  // An iPhone goes by the name alone.
  const shown =
    Platform.OS === 'android' || isNamedWell ? file : await copyAs(file, `${file.name}.${ending}`);
  await shown.preview({ mimeType });
}

async function copyAs(file: File, name: string): Promise<File> {
  const copy = new File(pathIn(Paths.cache.uri, name));
  await file.copy(copy, { overwrite: true });
  return copy;
}
