import { checkMultiple, checkNotifications, type PermissionMap } from '../../platform/permissions';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { boundStore } from '../store/boundStore';
import { fullPermissionSet } from './fullPermissionSets';
import { isPermissionMissing } from './isPermissionMissing';
import { requestPermission } from './requestPermission';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.GENERAL, ...parts);
const selectedVersion = () => boundStore()?.getState().auth.selectedAppVersion;

/** Whether something of all that the app uses is missing, after asking the driver for it. */
export async function checkPermission(): Promise<boolean> {
  const version = selectedVersion();
  if (!version) return true;
  const names = fullPermissionSet(version);
  try {
    const found = await checkMultiple(names);
    const isMissing = isPermissionMissing(found);
    logInfo('PermissionSetting resultValues are', found, Object.values(found), isMissing);
    if (!isMissing) return (await checkNotifications()) !== 'granted';

    const answers = (await requestPermission(names)) || {};
    const isStillMissing = isPermissionMissing(answers);
    logInfo('PermissionSetting requestValues are', Object.values(answers), isStillMissing);
    return isStillMissing;
  } catch {
    return false;
  }
}

/** Asks the driver for all that the app uses; false when nothing could be asked. */
export async function checkPermissionAgain(): Promise<PermissionMap | false> {
  const version = selectedVersion();
  if (!version) return false;
  const names = fullPermissionSet(version);
  try {
    logInfo('PermissionSetting | checkPermissionAgain | checkMultiple', await checkMultiple(names));
    return await requestPermission(names);
  } catch {
    return false;
  }
}

/** Whether the app may not show notifications. */
export async function checkNotification(): Promise<boolean> {
  try {
    const status = await checkNotifications();
    logInfo('PermissionSetting notificationRequest', status);
    return status !== 'granted';
  } catch (error) {
    logger.error(LogFeatures.GENERAL, 'PermissionSetting notificationRequest | error', String(error));
    return true;
  }
}
