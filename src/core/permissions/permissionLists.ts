/*
 * Works out which permissions to ask for from the driver's platform in the store, the phone's
 * system and its API level. The store is read again on each call, so a list follows a change of
 * platform. The functions only return names; asking is left to their callers.
 */
import { appConstants } from '@/core/constants/appConstants';
import { driverPlatform } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import type { PermissionName } from '@/platform/device/permissions';
import { apiLevel, platformKind } from '@/platform/device/platformKind';

export type ImageSource = 'camera' | 'gallery' | 'scanner';

const isOnOlderPlatform = () => driverPlatform(store.getState()) === 'older';
/** These versions ask for pictures and notifications separately, and no longer for all files. */
export const isNewAndroid = () => apiLevel() > appConstants.platformVersion.android;

/** Without these a driver of the older platform cannot work. */
export function mandatoryPermissions(): PermissionName[] {
  // With an empty list `requestPermission` resolves with false and asks nothing, and spreading
  // false into the statuses adds none.
  if (!isOnOlderPlatform()) return [];
  if (platformKind() === 'ios') return ['LOCATION_ALWAYS'];
  return isNewAndroid()
    ? ['ACCESS_BACKGROUND_LOCATION']
    : ['ACCESS_BACKGROUND_LOCATION', 'ACCESS_FINE_LOCATION'];
}

export function optionalPermissions(): PermissionName[] {
  if (platformKind() === 'ios') return ['CAMERA', 'PHOTO_LIBRARY'];
  const call: PermissionName[] = isOnOlderPlatform() ? ['CALL_PHONE'] : [];
  // The order matters: `requestPermission` joins the names into the key by which callers share an
  // open question.
  return isNewAndroid()
    ? ['CAMERA', ...call, 'READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO', 'POST_NOTIFICATIONS']
    : ['CAMERA', ...call, 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'];
}

/** The permissions that pictures from this source need. */
export function sourcePermissions(source: ImageSource | undefined): PermissionName[] {
  if (source === 'camera' || source === 'scanner') return ['CAMERA'];
  if (source !== 'gallery') return [];
  if (platformKind() === 'ios') return ['PHOTO_LIBRARY'];
  return isNewAndroid()
    ? ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']
    : ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'];
}
