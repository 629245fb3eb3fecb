import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';

type Scan = (code: { type: string; data: string; raw?: string }) => void;

const camera = vi.hoisted(() => ({
  request: async () => ({ granted: false }),
  isAllowed: false,
  scan: (() => {}) as Scan,
}));
// In a browser, and on Android after the first refusal, the driver can be asked again.
vi.mock('expo-camera', () => ({
  CameraView: ({ onBarcodeScanned }: { onBarcodeScanned: Scan }) => {
    camera.scan = onBarcodeScanned;
    return null;
  },
  useCameraPermissions: () => [{ granted: camera.isAllowed, canAskAgain: true }, camera.request],
}));
vi.mock('./barcodeReader', () => ({ prepareBarcodeReader() {}, onPlayedBarcode: () => () => undefined }));

afterEach(cleanup);

/** The camera itself, and not its stand-in for tests. */
const realCamera = () => vi.importActual<typeof import('./BarcodeCamera')>('./BarcodeCamera.tsx');

it.each([
  ['refuses', false, 1],
  ['allows', true, 0],
])('tells of a missing camera only when it is missing: the driver %s it', async (_, granted, errors) => {
  const { BarcodeCamera } = await realCamera();
  camera.request = async () => ({ granted });
  const onError = vi.fn();
  await act(async () => render(<BarcodeCamera kinds={[]} onRead={() => undefined} onError={onError} />));
  expect(onError).toHaveBeenCalledTimes(errors);
});

it('reads the whole of a code, of which Android shows only a part', async () => {
  const { BarcodeCamera } = await realCamera();
  camera.isAllowed = true;
  const onRead = vi.fn();
  await act(async () => render(<BarcodeCamera kinds={['qr']} onRead={onRead} />));
  camera.scan({ type: 'qr', data: 'Marta', raw: 'MECARD:N:Marta;TEL:0301;;' });
  camera.scan({ type: 'qr', data: 'Pallet 7' });
  expect(onRead.mock.calls).toEqual([
    ['QR_CODE', 'MECARD:N:Marta;TEL:0301;;'],
    ['QR_CODE', 'Pallet 7'],
  ]);
});
