import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { openLocationSettings } from '@/platform/device/systemSettings';
import { showDialog } from '@/platform/screen/dialogs';

/** Tells the driver that the location is off, and leads to where it is switched on. */
export function showPermissionAlert(): void {
  const onPress = () => {
    openLocationSettings().catch((error: unknown) =>
      logger.warn(LogFeatures.GENERAL, 'PermissionHelper | location settings not opened', String(error)),
    );
  };
  showDialog(
    'Location Service Disabled',
    'Location permission is required for driving detection to work accurately. Enable the location services on your device inside Setting -> Privacy -> Location Services',
    [{ text: 'OK, GOT IT!', onPress }],
    false,
  );
}
