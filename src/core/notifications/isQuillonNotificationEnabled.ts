import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { platformOf } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import { getSecret } from '@/platform/storage/secureStore';

/** Whether the app handles events of the fleet platform. A notification can come before the state is restored. */
export async function isQuillonNotificationEnabled(): Promise<boolean> {
  const version = store.getState().auth.selectedAppVersion || (await getSecret('appVersion'));
  logger.info(LogFeatures.SELECTVEHICLEV2, ' | selectedAppVersion: ', version);
  return platformOf(version) === 'fleet';
}
