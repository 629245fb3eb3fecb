import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';
import { shareAsync } from 'expo-sharing';
import { Platform } from 'react-native';

/** Lets the other app read the file that it is handed. */
const grantReadAccess = 1;

/** Opens a stored file in the app that the system has for its kind; rejects when there is none. */
export async function openFile(path: string, mimeType?: string): Promise<void> {
  const file = new File(path);
  if (Platform.OS === 'android') {
    await startActivityAsync('android.intent.action.VIEW', {
      data: file.contentUri,
      type: mimeType ?? (file.type || undefined),
      flags: grantReadAccess,
    });
  } else {
    await shareAsync(file.uri, { mimeType });
  }
}
