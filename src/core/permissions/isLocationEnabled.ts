import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { platformKind } from '@/platform/device/platformKind';
import { isLocationEnabled as askLocationModule } from '@/platform/location/gpsState';
import { checkForPermissions } from './checkForPermissions';

/** Notes in the state whether an iPhone lets the app follow the location at all times. Asks the driver nothing. */
export async function readLocationAlways(): Promise<void> {
  if (platformKind() !== 'ios') return;
  try {
    const { isGranted, isAllowAlways } = await askLocationModule();
    store.dispatch(settingActions.setLocationAlways(isGranted && isAllowAlways));
  } catch (error) {
    logger.warn(LogFeatures.GENERAL, 'PermissionHelper | isLocationEnabled | exception', String(error));
  }
}

/** Reads and asks for the permissions that following the vehicle needs. Does not wait for the answers. */
export function isLocationEnabled(): void {
  void readLocationAlways();
  void checkForPermissions();
}
