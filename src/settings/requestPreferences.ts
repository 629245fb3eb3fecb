import { BFFClient } from '../core/bff/BFFClient';
import { SettingMessageTypes } from './data/SettingMessageTypes';
import { settingSender } from './data/settingSender';

const pause = 100;
const longestWait = 10_000;

/** Asks the backend for the driver's preferences; resolves when the request is on its way. */
export async function requestPreferences(): Promise<void> {
  // A sign-in that a closed app has interrupted goes on at the start, a little before requests can go out.
  for (let waited = 0; !BFFClient.isBffClientReady() && waited < longestWait; waited += pause) {
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
  await settingSender(SettingMessageTypes.getSettingConfiguration);
}
