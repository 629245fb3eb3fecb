import { expect, it, vi } from 'vitest';
import { media } from './media.node';

const system = vi.hoisted(() => ({
  isDocumentScannerAvailable: true,
  scan: { pages: ['file:///front.jpg', 'file:///back.jpg'] } as { pages: string[] } | null,
  scanDocumentAsync: async () => system.scan,
}));
vi.mock('expo-camera', () => ({ CameraView: system }));

it.each([
  ['every page that the scanner has taken', true, ['/front.jpg', '/back.jpg']],
  ['a photo where the device has no scanner', false, ['/photo.jpg']],
])('a phone gives %s', async (_, hasScanner, pages) => {
  // The function itself, and not its stand-in for tests.
  const { scanDocument } = await vi.importActual<typeof import('./documentScanner')>('./documentScanner.ts');
  system.isDocumentScannerAvailable = hasScanner;
  media.pictures = [{ uri: 'file:///photo.jpg', name: 'photo.jpg', mime: 'image/jpeg', width: 3, height: 4 }];
  expect(await scanDocument('Waybill')).toEqual(pages);
  // The driver closes the scanner, or the camera.
  system.scan = null;
  media.pictures = [];
  expect(await scanDocument('Waybill')).toEqual([]);
});
