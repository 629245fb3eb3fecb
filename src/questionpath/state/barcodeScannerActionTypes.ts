export const barcodeScannerActionTypes = {
  updateScannerState: 'QP_UPDATE_SCANNER_STATE',
  /** These two change the `setScan` slice as well. */
  manualEntryVisible: 'MANUAL_ENTRY_VISIBLE',
  manualBarcodeValue: 'MANUAL_BARCODE_VALUE',
  amountSelectedIndex: 'AMOUNT_SELECTED_INDEX',
  zebraBarcodeValue: 'ZEBRA_BARCODE_VALUE',
} as const;
