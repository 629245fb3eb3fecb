import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { platformOf } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import {
  checkMultiple,
  checkNotifications,
  type PermissionMap,
  type PermissionName,
} from '@/platform/device/permissions';
import { platformKind } from '@/platform/device/platformKind';
import type { AppVersion } from '@/signin/signInTypes';
import { isNewAndroid } from './permissionLists';
import { isPermissionMissing, requestPermission } from './requestPermission';

type PermissionSets = Record<'android' | 'androidLatest' | 'ios', readonly PermissionName[]>;

/** All permissions that the app uses on the older platform. */
export const fullPermissionSets: PermissionSets = {
  android: [
    'ACCESS_FINE_LOCATION',
    'ACCESS_BACKGROUND_LOCATION',
    'CALL_PHONE',
    'CAMERA',
    'READ_EXTERNAL_STORAGE',
    'WRITE_EXTERNAL_STORAGE',
  ],
  androidLatest: [
    'CALL_PHONE',
    'CAMERA',
    'READ_MEDIA_IMAGES',
    'READ_MEDIA_VIDEO',
    'POST_NOTIFICATIONS',
    'ACCESS_BACKGROUND_LOCATION',
  ],
  ios: ['LOCATION_ALWAYS', 'CAMERA', 'PHOTO_LIBRARY'],
};

const fleetPermissionSets: PermissionSets = {
  android: ['CAMERA', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'],
  androidLatest: ['CAMERA', 'READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO', 'POST_NOTIFICATIONS'],
  ios: ['CAMERA', 'PHOTO_LIBRARY'],
};

function fullPermissionSet(version: AppVersion): readonly PermissionName[] {
  const sets = platformOf(version) === 'fleet' ? fleetPermissionSets : fullPermissionSets;
  return sets[platformKind() === 'android' && isNewAndroid() ? 'androidLatest' : platformKind()];
}

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.GENERAL, ...parts);
const selectedVersion = () => store.getState().auth.selectedAppVersion;

/**
 * Asks the driver for all permissions that the app uses, if one is missing. Resolves with whether one still is. The
 * pages call `checkForPermissions` instead, which asks only for what they need.
 */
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

/**
 * Asks the driver for all permissions that the app uses. Resolves with false when that fails, and with true before his
 * platform is known.
 */
export async function checkPermissionAgain(): Promise<PermissionMap | boolean> {
  const version = selectedVersion();
  if (!version) return true;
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
