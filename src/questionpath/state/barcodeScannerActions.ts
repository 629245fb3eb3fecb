export const barcodeScannerActionTypes = {
  updateScannerState: 'QP_UPDATE_SCANNER_STATE',
  /** `manualEntryVisible` and `manualBarcodeValue` change the `setScan` slice as well. */
  manualEntryVisible: 'MANUAL_ENTRY_VISIBLE',
  manualBarcodeValue: 'MANUAL_BARCODE_VALUE',
  amountSelectedIndex: 'AMOUNT_SELECTED_INDEX',
  zebraBarcodeValue: 'ZEBRA_BARCODE_VALUE',
} as const;

/** The steps of the camera scanner. */
export enum BarcodeScanState {
  idle = 0,
  scanning = 1,
  ended = 2,
  ManualEntry = 3,
}

export const barcodeScannerActions = {
  updateScannerState: (scanState: BarcodeScanState) => ({
    type: barcodeScannerActionTypes.updateScannerState,
    payload: { scanState },
  }),
  setManualEntryVisible: (manualEntryVisible: boolean) => ({
    type: barcodeScannerActionTypes.manualEntryVisible,
    payload: { manualEntryVisible },
  }),
  setManualEntryValue: (manualBarcodeValue?: string) => ({
    type: barcodeScannerActionTypes.manualBarcodeValue,
    payload: { manualBarcodeValue },
  }),
  amountSelectedIndex: (amountSelectedIndex: number) => ({
    type: barcodeScannerActionTypes.amountSelectedIndex,
    payload: { amountSelectedIndex },
  }),
  /** Without a value the last barcode is removed. */
  updateZebrabarcodeValue: (zebraBarcodeValue?: string) => ({
    type: barcodeScannerActionTypes.zebraBarcodeValue,
    payload: { zebraBarcodeValue },
  }),
};
