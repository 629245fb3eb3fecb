import { settingActions } from '../device/state/settingActions';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { boundStore } from '../store/boundStore';
import { isPermissionMissing } from './isPermissionMissing';
import { type ImageSource, mandatoryPermissions, sourcePermissions } from './permissionLists';
import { requestPermission } from './requestPermission';

/** Asks for what the driver's work, and a picture from that source, cannot do without. Tells whether some is missing. */
export async function checkMandatoryPermissions(source?: ImageSource): Promise<boolean> {
  const statuses = {
    ...(await requestPermission(mandatoryPermissions())),
    ...(await requestPermission(sourcePermissions(source))),
  };
  const isMissing = isPermissionMissing(statuses);
  logger.info(LogFeatures.GENERAL, 'PermissionSetting requestValues are', Object.values(statuses), isMissing);
  return isMissing;
}

/** The same, and what is missing brings up the permissions page. */
export async function checkForPermissions(source?: ImageSource): Promise<boolean> {
  const isMissing = await checkMandatoryPermissions(source);
  logger.info(LogFeatures.LOGIN, 'LoginPage | PermissionSetting | permissionFlag', isMissing);
  if (isMissing) boundStore()?.dispatch(settingActions.setPermission(true));
  return isMissing;
}
