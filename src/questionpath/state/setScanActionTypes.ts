/**
 * Type strings of the scan actions. A reducer finds its case by an exact match, so a string has to
 * stay equal wherever it is sent or matched.
 */
export const setScanActionTypes = {
  scanBarcode: 'QP_SCAN_BARCODE',
  undoneBarcode: 'QP_UNDONE_BARCODE',
  removeBarcode: 'QP_REMOVE_BARCODE',
  toDoToDone: 'QP_TODO_TO_DONE',
  clearMessage: 'QP_CLEAR_MESSAGE',
  loadAllProducts: 'LOAD_ALL_PRODUCTS',
  updateMessage: 'UPDATE_MESSAGE',
  addUnplannedId: 'ADD_UNPLANNED_ID',
  resetErrorMessage: 'RESET_ERROR_MESSAGE',
  setAlertVisible: 'SET_ALERT_VISIBLE',
  updateSearchPallet: 'SEARCH_PALLET_UPDATE',
  /** These two change the `barcodeScanner` slice as well. */
  manualEntryVisible: 'MANUAL_ENTRY_VISIBLE',
  manualBarcodeValue: 'MANUAL_BARCODE_VALUE',
} as const;
