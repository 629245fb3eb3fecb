import { File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import { pathIn } from './storedFiles';

/**
 * Shows a stored file, on an iPhone in the app and on Android in another app for its type. Rejects when nothing can
 * show it. `ending` is added if the name of the file lacks it.
 */
export async function openFile(path: string, mimeType?: string, ending?: string): Promise<void> {
  const file = new File(path);
  const isNamedWell = !ending || file.name.toLowerCase().endsWith(`.${ending}`);
  // An iPhone recognises the type by the name alone.
  const shown =
    Platform.OS === 'android' || isNamedWell ? file : await copyAs(file, `${file.name}.${ending}`);
  await shown.preview({ mimeType });
}

async function copyAs(file: File, name: string): Promise<File> {
  const copy = new File(pathIn(Paths.cache.uri, name));
  await file.copy(copy, { overwrite: true });
  return copy;
}
