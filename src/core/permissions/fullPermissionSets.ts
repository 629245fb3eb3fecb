/*
 * Picks the permission names that a driver's whole app uses from two fixed tables, one for 'v2'
 * and one for any other version. The running system then chooses the row, with Android split by
 * API level.
 */
import type { PermissionName } from '../../platform/permissions';
import { platformKind } from '../../platform/platformKind';
import type { AppVersion } from '../signin/signInTypes';
import { isNewAndroid } from './permissionLists';

type PermissionSets = Record<'android' | 'androidLatest' | 'ios', readonly PermissionName[]>;

/** Everything that the app of the older platform uses. */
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

export function fullPermissionSet(version: AppVersion): readonly PermissionName[] {
  const sets = version === 'v2' ? fleetPermissionSets : fullPermissionSets;
  // `isNewAndroid` is consulted on Android only; elsewhere the platform's own name is the key. A
  // 'v2' driver on an older Android thus gets the camera and the two storage names.
  return sets[platformKind() === 'android' && isNewAndroid() ? 'androidLatest' : platformKind()];
}
