import { DeviceType, deviceType, hasPlatformFeatureAsync, osName } from 'expo-device';

/** Whether the device can read NFC tags at all, on or off. All iPhones can, but no iPads. */
export async function isNfcSupported(): Promise<boolean> {
  if (osName === 'Android') return hasPlatformFeatureAsync('android.hardware.nfc');
  return deviceType === DeviceType.PHONE;
}
