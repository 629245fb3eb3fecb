import type { BarcodeKind } from './barcodeCameraTypes';

/** The system's camera reads barcodes by itself. */
export function prepareBarcodeReader(): void {}

/** Only in a browser can a test play a barcode. */
export function onPlayedBarcode(
  _listener: (kind: BarcodeKind | undefined, data: string) => void,
): () => void {
  return () => undefined;
}
