import { randomUUID } from 'expo-crypto';
import { preferencesStore } from '../storage/preferencesStore';

let known: Promise<string> | undefined;

/** An id of this installation. It changes when the app is removed and installed again. */
export async function getInstallationId(): Promise<string | undefined> {
  known ??= readOrMake();
  try {
    return await known;
  } catch {
    known = undefined;
    return undefined;
  }
}

async function readOrMake(): Promise<string> {
  const stored = await preferencesStore.getData('id', 'installation');
  if (stored) return stored;
  const made = randomUUID();
  await preferencesStore.setData('id', made, 'installation');
  return made;
}
