import { cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { configStartState } from '@/core/configuration/state/configReducer';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { scannerCalls, scanWithDevice } from '@/platform/barcode/deviceScanner.node';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { useZebraScannerListener } from './useZebraScannerListener';

let store: AppStore;
let values: (string | undefined)[];

function Runner() {
  useZebraScannerListener();
  return null;
}

beforeEach(() => {
  scannerCalls.length = 0;
  const general = {
    ...configStartState.general,
    scannerZebraOrMoto: 'Available',
    unSupportedBarcodeTypes: ['QR_CODE'],
  } as const;
  store = resetStore({ config: { general: { ...general, unSupportedBarcodeTypes: ['QR_CODE'] } } });
  values = [];
  store.subscribe(() => values.push(store.getState().barcodeScanner.zebraBarcodeValue));
});
afterEach(cleanup);

const show = () =>
  render(
    <Provider store={store}>
      <Runner />
    </Provider>,
  );

it('hands on each barcode once, the same one again too, but no excluded kind and nothing unreadable', () => {
  show().unmount();
  show();
  scanWithDevice('{"value":"1","format":"EAN13"}');
  scanWithDevice('{"value":"1","format":"UNKNOWN"}');
  scanWithDevice('{"value":"2","format":"QRCODE"}');
  scanWithDevice('not JSON');
  scanWithDevice('null');
  expect(values).toEqual([undefined, '1', undefined, '1']);
  expect(store.getState().barcodeScanner.zebraBarcodeCount).toBe(2);
});

it.each([
  ['TC57', ['initScanner', 'cleanupScanner']],
  ['Other', ['initScanner']],
])('lets go of the scanner of a %s', (model, calls) => {
  const before = deviceInfo.model;
  deviceInfo.model = model;
  show().unmount();
  deviceInfo.model = before;
  expect(scannerCalls).toEqual(calls);
});
