import { loadAsync } from 'expo-font';
import { fontFiles } from './fontFiles';

export function loadFonts(): Promise<void> {
  return loadAsync(fontFiles);
}
