import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';

const camera = vi.hoisted(() => ({ request: async () => ({ granted: false }) }));
// A browser, and Android after the first refusal, say that the driver can be asked again.
vi.mock('expo-camera', () => ({
  CameraView: () => null,
  useCameraPermissions: () => [{ granted: false, canAskAgain: true }, camera.request],
}));
vi.mock('./barcodeReader', () => ({ prepareBarcodeReader() {}, onPlayedBarcode: () => () => undefined }));

afterEach(cleanup);

it.each([
  ['refuses', false, 1],
  ['allows', true, 0],
])('tells of a missing camera only when it is missing: the driver %s it', async (_, granted, errors) => {
  // The real component and not its stand-in for tests.
  const { BarcodeCamera } = await vi.importActual<typeof import('./BarcodeCamera')>('./BarcodeCamera.tsx');
  camera.request = async () => ({ granted });
  const onError = vi.fn();
  await act(async () => render(<BarcodeCamera kinds={[]} onRead={() => undefined} onError={onError} />));
  expect(onError).toHaveBeenCalledTimes(errors);
});
