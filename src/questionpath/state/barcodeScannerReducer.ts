import type { UnknownAction } from 'redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { BarcodeScanState, barcodeScannerActionTypes as types } from './barcodeScannerActions';

export interface BarcodeScannerState {
  scanState: BarcodeScanState;
  manualEntryVisible?: boolean;
  manualBarcodeValue?: string;
  /** 0: pallets are loaded, 1: unloaded. */
  amountSelectedIndex: number;
  /** The last barcode of the device's own scanner. It is emptied before each new one. */
  zebraBarcodeValue?: string;
  /** Counts the barcodes of the device's own scanner: the same one can come twice. */
  zebraBarcodeCount: number;
}

type BarcodeScannerAction =
  | { type: typeof types.updateScannerState; payload: { scanState: BarcodeScanState } }
  | { type: typeof types.manualEntryVisible; payload: { manualEntryVisible: boolean } }
  | { type: typeof types.manualBarcodeValue; payload: { manualBarcodeValue?: string } }
  | { type: typeof types.amountSelectedIndex; payload: { amountSelectedIndex: number } }
  | { type: typeof types.zebraBarcodeValue; payload: { zebraBarcodeValue?: string } };

const barcodeScannerStartState: BarcodeScannerState = {
  scanState: BarcodeScanState.idle,
  amountSelectedIndex: 0,
  zebraBarcodeCount: 0,
};

export function barcodeScannerReducer(
  state: BarcodeScannerState | undefined = barcodeScannerStartState,
  unknownAction: UnknownAction,
): BarcodeScannerState {
  const action = unknownAction as BarcodeScannerAction;
  switch (action.type) {
    case types.updateScannerState: {
      const { scanState } = action.payload;
      log('updateScannerState() - Barcode scan state updated: ', scanState);
      return { ...state, scanState };
    }
    case types.manualEntryVisible: {
      const { manualEntryVisible } = action.payload;
      log('setManualEntryVisible() - Manual entry visible: ', manualEntryVisible);
      return { ...state, manualEntryVisible };
    }
    case types.manualBarcodeValue:
      return { ...state, manualBarcodeValue: action.payload.manualBarcodeValue };
    case types.amountSelectedIndex: {
      const { amountSelectedIndex } = action.payload;
      log('amountSelectedIndex() - Amount selected: ', amountSelectedIndex);
      return { ...state, amountSelectedIndex };
    }
    case types.zebraBarcodeValue: {
      const { zebraBarcodeValue } = action.payload;
      const zebraBarcodeCount = state.zebraBarcodeCount + (zebraBarcodeValue ? 1 : 0);
      return { ...state, zebraBarcodeValue, zebraBarcodeCount };
    }
    default:
      return state;
  }
}

function log(what: string, value: unknown): void {
  logger.info(LogFeatures.WORKFLOW, `barcodeScannerReducer | ${what}`, value);
}
