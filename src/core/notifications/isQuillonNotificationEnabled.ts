import { getSecret } from '../../platform/secureStore';
import { appConstants } from '../constants/appConstants';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { boundStore } from '../store/boundStore';

/** Whether the app handles events of the fleet platform. A notification can come before the state is restored. */
export async function isQuillonNotificationEnabled(): Promise<boolean> {
  const version = boundStore()?.getState().auth.selectedAppVersion || (await getSecret('appVersion'));
  logger.info(LogFeatures.SELECTVEHICLEV2, ' | selectedAppVersion: ', version);
  return version === appConstants.versions.v2;
}
