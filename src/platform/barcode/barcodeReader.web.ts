import { setZXingModuleOverrides } from 'barcode-detector/ponyfill';
import wasmAddress from 'zxing-wasm/reader/zxing_reader.wasm';
import type { BarcodeKind } from './barcodeCameraTypes';

/** For browsers that read no barcodes themselves: the code for it comes with the app and from nowhere else. */
export function prepareBarcodeReader(): void {
  setZXingModuleOverrides({ locateFile: () => wasmAddress });
}

/** `dispatchEvent(new CustomEvent('barcode', { detail: { kind: 'QR_CODE', data: '4711' } }))` plays one. */
export function onPlayedBarcode(listener: (kind: BarcodeKind | undefined, data: string) => void): () => void {
  const receive = (event: Event) => {
    const { kind, data } = (event as CustomEvent<{ kind?: BarcodeKind; data: string }>).detail;
    listener(kind, data);
  };
  window.addEventListener('barcode', receive);
  return () => window.removeEventListener('barcode', receive);
}
