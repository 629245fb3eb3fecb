import { checkMultiple, checkNotifications, type PermissionMap } from '../../platform/permissions';
import { appConstants } from '../constants/appConstants';
import { mandatoryPermissions, optionalPermissions } from './permissionLists';
import { requestPermission } from './requestPermission';

/**
 * The status of everything that this driver's app uses. Asks the driver only in the mode `requestPermissions`;
 * rejects when the platform does not tell.
 */
export async function checkPermissionGrant(mode?: number): Promise<PermissionMap> {
  const ask =
    mode === appConstants.permissionGrantType.requestPermissions ? requestPermission : checkMultiple;
  try {
    return {
      ...(await ask(mandatoryPermissions())),
      ...(await ask(optionalPermissions())),
      notification: await checkNotifications(),
    };
  } catch (error) {
    throw new Error(`exception occurred while checking permission ${error}`, { cause: error });
  }
}
