import type { BarcodeKind } from './barcodeCameraTypes';

/** Does nothing, because the system's camera reads barcodes itself. */
export function prepareBarcodeReader(): void {}

/** Only in a browser can a test simulate a barcode. */
export function onPlayedBarcode(
  _listener: (kind: BarcodeKind | undefined, data: string) => void,
): () => void {
  return () => undefined;
}
