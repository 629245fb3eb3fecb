import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { platformKind } from '@/platform/device/platformKind';
import { isLocationEnabled as askLocationModule } from '@/platform/location/gpsState';
import { checkForPermissions } from './checkForPermissions';

/** On iOS the app keeps in mind whether it may follow the location at all times. Asks nothing. */
export async function readLocationAlways(): Promise<void> {
  if (platformKind() !== 'ios') return;
  try {
    const { isGranted, isAllowAlways } = await askLocationModule();
    store.dispatch(settingActions.setLocationAlways(isGranted && isAllowAlways));
  } catch (error) {
    logger.warn(LogFeatures.GENERAL, 'PermissionHelper | isLocationEnabled | exception', String(error));
  }
}

/** Reads and asks for what following the vehicle needs; returns at once. */
export function isLocationEnabled(): void {
  void readLocationAlways();
  void checkForPermissions();
}
