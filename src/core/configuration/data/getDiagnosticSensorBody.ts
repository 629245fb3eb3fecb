import { deviceInfo } from '../../../platform/deviceInfo';
import { fetchConnectionType } from '../../utils/sharedUtils';

/** What the backend learns every hour about the device in a vehicle. */
export async function getDiagnosticSensorBody(vehicleId: string | number) {
  const connectionType = await fetchConnectionType();
  const batteryLevel = await deviceInfo.batteryLevel();
  const carrier = await deviceInfo.carrier();
  return {
    vehicleId: String(vehicleId),
    sensorData: {
      plyxDeviceOs: platformName(deviceInfo.systemName),
      plyxDeviceOsVersion: deviceInfo.systemVersion,
      plyxDeviceManufacturer: deviceInfo.maker,
      plyxDeviceAppVersion: deviceInfo.appVersion,
      plyxDeviceName: deviceInfo.model,
      wifiStatus: connectionType === 'wifi',
      // A device that does not tell its level gives a negative one.
      batteryPercentage: batteryLevel < 0 ? undefined : Math.round(batteryLevel * 100),
      communicationProvider: carrier,
      gpsState: 0,
      camScannerAppStatus: 1,
    },
  };
}

/** "android" or "ios", tablets included. */
function platformName(systemName: string): string {
  const name = systemName.toLowerCase();
  return name === 'ipados' ? 'ios' : name;
}
