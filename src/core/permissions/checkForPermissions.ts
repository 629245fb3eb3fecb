import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { type ImageSource, mandatoryPermissions, sourcePermissions } from './permissionLists';
import { isPermissionMissing, requestPermission } from './requestPermission';

/**
 * Asks the driver for the permissions that his work and pictures from this source need. Resolves with whether one is
 * missing.
 */
export async function checkMandatoryPermissions(source?: ImageSource): Promise<boolean> {
  const statuses = {
    ...(await requestPermission(mandatoryPermissions())),
    ...(await requestPermission(sourcePermissions(source))),
  };
  const isMissing = isPermissionMissing(statuses);
  logger.info(LogFeatures.GENERAL, 'PermissionSetting requestValues are', Object.values(statuses), isMissing);
  return isMissing;
}

/** Does the same as `checkMandatoryPermissions`, and opens the permissions page when a permission is missing. */
export async function checkForPermissions(source?: ImageSource): Promise<boolean> {
  const isMissing = await checkMandatoryPermissions(source);
  logger.info(LogFeatures.LOGIN, 'LoginPage | PermissionSetting | permissionFlag', isMissing);
  if (isMissing) store.dispatch(settingActions.setPermission(true));
  return isMissing;
}
