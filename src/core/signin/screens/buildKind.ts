import { deviceInfo } from '../../../platform/deviceInfo';

const kinds: Readonly<Record<string, 'production' | 'beta'>> = {
  'com.corvanta.driver': 'production',
  'com.corvanta.terminal': 'production',
  'com.corvanta.driver.beta': 'beta',
};

/** Builds for drivers have package ids of their own; every other build, a browser's too, is for testing. */
export const buildKind = (): 'production' | 'beta' | 'test' => kinds[deviceInfo.packageId] ?? 'test';
