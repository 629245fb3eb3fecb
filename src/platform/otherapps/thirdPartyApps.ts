import { startActivityAsync } from 'expo-intent-launcher';
import { Platform } from 'react-native';

const defaultAction = 'android.intent.action.MAIN';

/**
 * Starts another app with data of the planning; rejects when no app of the device takes the action. The launcher heeds
 * a package only together with a class, which the planning does not name: the action alone decides which app starts.
 */
export async function startThirdPartyActivity(
  extrasJson: string | undefined,
  packageName: string | undefined,
  action: string | undefined,
): Promise<void> {
  if (Platform.OS !== 'android') throw new Error(`Nothing here starts ${packageName}`);
  await startActivityAsync(action || defaultAction, {
    packageName: packageName || undefined,
    extra: extrasJson ? JSON.parse(extrasJson) : undefined,
  });
}
