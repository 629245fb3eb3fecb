import { expect, it, vi } from 'vitest';
import { deviceScanner } from './deviceScanner.ts';

const device = vi.hoisted(() => ({ receivers: 0, profiles: [] as object[], hear: (_: object) => {} }));

vi.mock('expo-application', () => ({ applicationId: 'com.corvanta.driver' }));
vi.mock('expo-zebra-scanner', () => ({
  createIntentDatawedgeProfile: (profile: object) => device.profiles.push(profile),
  startScan: () => device.receivers++,
  stopScan: () => device.receivers--,
  addListener: (listener: typeof device.hear) => Object.assign(device, { hear: listener }),
}));

it('the built-in scanner is set up once, has one receiver, and names kinds as the app does', () => {
  const barcodes: unknown[] = [];
  deviceScanner.initScanner();
  deviceScanner.cleanupScanner();
  deviceScanner.initScanner();
  deviceScanner.initScanner();
  expect(device).toMatchObject({ receivers: 1, profiles: [{ PACKAGE_NAME: 'com.corvanta.driver' }] });

  deviceScanner.onBarcode((json) => barcodes.push(JSON.parse(json)));
  device.hear({ scanData: '4711', scanLabelType: 'LABEL-TYPE-GS1-DATABAR' });
  device.hear({ scanData: null, scanLabelType: null });
  expect(barcodes).toEqual([{ value: '4711', format: 'GS1_DATABAR' }]);
});
