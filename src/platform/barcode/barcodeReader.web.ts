import { setZXingModuleOverrides } from 'barcode-detector/ponyfill';
import wasmAddress from 'zxing-wasm/reader/zxing_reader.wasm';
import type { BarcodeKind } from './barcodeCameraTypes';

/** For browsers that cannot read barcodes themselves. The code for it comes with the app, from no other server. */
export function prepareBarcodeReader(): void {
  setZXingModuleOverrides({ locateFile: () => wasmAddress });
}

/** `dispatchEvent(new CustomEvent('barcode', { detail: { kind: 'QR_CODE', data: '4711' } }))` simulates a barcode. */
export function onPlayedBarcode(listener: (kind: BarcodeKind | undefined, data: string) => void): () => void {
  const receive = (event: Event) => {
    const { kind, data } = (event as CustomEvent<{ kind?: BarcodeKind; data: string }>).detail;
    listener(kind, data);
  };
  window.addEventListener('barcode', receive);
  return () => window.removeEventListener('barcode', receive);
}
