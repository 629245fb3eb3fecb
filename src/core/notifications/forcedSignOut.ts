import { appConstants } from '@/core/constants/appConstants';
import { keyValueStore } from '@/platform/storage/keyValueStore';

const { forceLogout, enabled } = appConstants.settingConstant;
const timeKey = 'forceLogoutTime';

/** Notes a push about another driver who has the vehicle now. The sign-out follows when the driver opens the app. */
export async function noteForcedSignOut(): Promise<void> {
  const isKnown = (await keyValueStore.getItem(forceLogout)) === enabled;
  if (!isKnown) await keyValueStore.setItem(timeKey, new Date(Date.now()).toISOString());
  await keyValueStore.setItem(forceLogout, enabled);
}

/** When the vehicle was taken, which can be days ago; nothing while the driver has it. */
export async function readForcedSignOut(): Promise<Date | undefined> {
  if ((await keyValueStore.getItem(forceLogout)) !== enabled) return undefined;
  const time = await keyValueStore.getItem(timeKey);
  return time ? new Date(time) : new Date();
}
