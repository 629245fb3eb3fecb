import type { PermissionMap } from '../../../platform/permissions';
import { apiLevel, platformKind } from '../../../platform/platformKind';
import { appConstants } from '../../constants/appConstants';
import type { i18n } from '../../startup/i18n';

export interface PermissionRow {
  icon: string;
  text: string;
  /** What to choose in the system's settings. */
  hint?: string;
  isMandatory?: boolean;
  names: readonly (keyof PermissionMap)[];
}

/** One row for each permission that is not granted. */
export function permissionRows(
  statuses: PermissionMap,
  isDriverOfV1: boolean,
  t: typeof i18n.t,
): PermissionRow[] {
  const isIos = platformKind() === 'ios';
  const files = (): PermissionRow['names'] => {
    if (isIos) return ['PHOTO_LIBRARY'];
    return apiLevel() > appConstants.platformVersion.android
      ? ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']
      : ['WRITE_EXTERNAL_STORAGE', 'READ_EXTERNAL_STORAGE'];
  };
  const location: PermissionRow = {
    icon: 'location-on',
    text: t('permissions.location', 'Location'),
    hint: isIos
      ? t('permissions.location.subContentIos', 'Grant “Always Allow” to access the app.')
      : t('permissions.location.subContentAndroid', 'Grant “Allow all the time” to access the app.'),
    isMandatory: true,
    names: [isIos ? 'LOCATION_ALWAYS' : 'ACCESS_BACKGROUND_LOCATION'],
  };
  const rows: PermissionRow[] = [
    { icon: 'photo-camera', text: t('permissions.camera', 'Camera'), names: ['CAMERA'] },
    { icon: 'folder', text: t('permissions.storage', 'Files & Media'), names: files() },
    ...(isDriverOfV1 ? [location] : []),
    {
      icon: 'notifications',
      text: t('permissions.notification', 'Notification'),
      names: ['notification'],
    },
    { icon: 'call', text: t('permissions.callPhone', 'Phone'), names: isIos ? [] : ['CALL_PHONE'] },
  ];
  return rows.filter(({ names }) => names.some((name) => (statuses[name] ?? 'granted') !== 'granted'));
}
