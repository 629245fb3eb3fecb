import { appConstants } from '../../core/constants/appConstants';
import { deviceInfo } from '../../platform/deviceInfo';

/** Whether the device has a barcode scanner built in. */
export const isScannerDevice = (): boolean =>
  (appConstants.zebraDevices as readonly string[]).includes(deviceInfo.model);
