import type { DeviceInfo } from './deviceInfo';

export const deviceInfo: DeviceInfo = {
  uniqueId: async () => 'test-device',
  maker: 'Testmaker',
  model: 'Testphone 1',
  name: 'Cab phone',
  platformVersion: '34',
  systemName: 'TestOS',
  systemVersion: '14',
  appVersion: '1.0.0',
  buildNumber: '1',
  appName: 'Corvanta',
  packageId: '',
  isTablet: false,
  batteryLevel: async () => 0.5,
  carrier: async () => 'Testnet',
};

export const isEmulator = (): boolean => false;
