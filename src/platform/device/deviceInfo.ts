import {
  applicationId,
  applicationName,
  getAndroidId,
  getIosIdForVendorAsync,
  nativeApplicationVersion,
  nativeBuildVersion,
} from 'expo-application';
import { getBatteryLevelAsync } from 'expo-battery';
import { getCarrierNameAsync } from 'expo-cellular';
import Constants from 'expo-constants';
import {
  DeviceType,
  deviceName,
  deviceType,
  isDevice,
  manufacturer,
  modelName,
  osName,
  osVersion,
} from 'expo-device';
import { Platform } from 'react-native';
import { getInstallationId } from './installationId';

export interface DeviceInfo {
  /** The same at every start of the app on this device. */
  uniqueId(): Promise<string>;
  maker: string;
  model: string;
  /** The name that the owner has given to the device. */
  name: string;
  systemName: string;
  systemVersion: string;
  /** On Android the API level, elsewhere the system's version. */
  platformVersion: string;
  appVersion: string;
  buildNumber: string;
  appName: string;
  /** The id of the installed package. Empty in a browser. */
  packageId: string;
  isTablet: boolean;
  /** Between 0 and 1, or -1 when the device does not report it. */
  batteryLevel(): Promise<number>;
  /** The name of the mobile network's operator, or an empty text. */
  carrier(): Promise<string>;
}

/** The values are read only when they are needed, which is slow in a browser. */
export const deviceInfo: DeviceInfo = {
  async uniqueId() {
    const id = Platform.OS === 'android' ? getAndroidId() : await platformId();
    return id ?? (await getInstallationId()) ?? '';
  },
  get maker() {
    return manufacturer ?? '';
  },
  get model() {
    return modelName ?? '';
  },
  get name() {
    return deviceName ?? '';
  },
  get systemName() {
    return osName ?? '';
  },
  get systemVersion() {
    return osVersion ?? '';
  },
  get platformVersion() {
    return Platform.OS === 'android' ? String(Platform.Version) : (osVersion ?? '');
  },
  get appVersion() {
    return nativeApplicationVersion ?? Constants.expoConfig?.version ?? '';
  },
  get buildNumber() {
    return nativeBuildVersion ?? '';
  },
  get appName() {
    return applicationName ?? Constants.expoConfig?.name ?? '';
  },
  get packageId() {
    return applicationId ?? '';
  },
  isTablet: Platform.OS === 'web' ? isWideWindow() : deviceType === DeviceType.TABLET,
  batteryLevel: () => getBatteryLevelAsync(),
  async carrier() {
    try {
      return (await getCarrierNameAsync()) ?? '';
    } catch {
      return '';
    }
  },
};

/** Whether the window is at least as large as a small tablet. */
function isWideWindow(): boolean {
  return Math.min(window.innerWidth, window.innerHeight) >= 600;
}

async function platformId(): Promise<string | null> {
  return Platform.OS === 'ios' ? getIosIdForVendorAsync() : null;
}

export const isEmulator = (): boolean => !isDevice;
