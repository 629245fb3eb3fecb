import type { BarcodeScanState } from '../state/BarcodeScanState';
import { barcodeScannerActionTypes as types } from '../state/barcodeScannerActionTypes';

export const barcodeScannerActions = {
  updateScannerState: (scanState: BarcodeScanState) => ({
    type: types.updateScannerState,
    payload: { scanState },
  }),
  setManualEntryVisible: (manualEntryVisible: boolean) => ({
    type: types.manualEntryVisible,
    payload: { manualEntryVisible },
  }),
  setManualEntryValue: (manualBarcodeValue?: string) => ({
    type: types.manualBarcodeValue,
    payload: { manualBarcodeValue },
  }),
  amountSelectedIndex: (amountSelectedIndex: number) => ({
    type: types.amountSelectedIndex,
    payload: { amountSelectedIndex },
  }),
  /** Without a value the last barcode is forgotten. */
  updateZebrabarcodeValue: (zebraBarcodeValue?: string) => ({
    type: types.zebraBarcodeValue,
    payload: { zebraBarcodeValue },
  }),
};
