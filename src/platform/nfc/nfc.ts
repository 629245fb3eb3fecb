import { DeviceType, deviceType, hasPlatformFeatureAsync, osName } from 'expo-device';

/** Whether the device can read NFC tags at all, switched on or not. Every iPhone can, no iPad. */
export async function isNfcSupported(): Promise<boolean> {
  if (osName === 'Android') return hasPlatformFeatureAsync('android.hardware.nfc');
  return deviceType === DeviceType.PHONE;
}
