import { appConfig } from '@/core/constants/appConstants';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { getInstallationId } from '@/platform/device/installationId';

/** The id under which scanned documents of this device are kept together. */
export function getUniqueDocSessionId(): Promise<string> {
  return deviceInfo.uniqueId();
}

export function getFirebaseId(): Promise<string | undefined> {
  return getInstallationId();
}

/** The id of the real-time client: one for all devices when persistent, otherwise this installation's own. */
export async function getPubnubClientId(persistent: boolean): Promise<string | undefined> {
  if (persistent) return `${appConfig.name}_PERSISTENT`;
  const installationId = await getFirebaseId().catch(() => undefined);
  if (!installationId) return undefined;
  return `${btoa(await deviceInfo.uniqueId())}_${installationId}_${appConfig.name}`;
}

/** The last six digits of the time: enough to tell the transfers of one day's work apart. */
export function getRandomVehicleTransferId(): number {
  return Date.now() % 1_000_000;
}

/** A browser's build has no number. */
export function versionText(): string {
  const { appVersion, buildNumber } = deviceInfo;
  return buildNumber ? `${appVersion}(${buildNumber})` : appVersion;
}
