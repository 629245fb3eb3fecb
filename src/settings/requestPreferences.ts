import { whenReady } from '@/core/bff/whenReady';
import { SettingMessageTypes } from './data/SettingMessageTypes';
import { settingSender } from './data/settingSender';

/** Asks the backend for the driver's preferences; resolves when the request is on its way. */
export async function requestPreferences(): Promise<void> {
  // A sign-in that a closed app has interrupted goes on at the start.
  await whenReady();
  await settingSender(SettingMessageTypes.getSettingConfiguration);
}
