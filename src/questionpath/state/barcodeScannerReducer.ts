import type { UnknownAction } from 'redux';

export type BarcodeScannerState = Record<string, unknown>;

export const barcodeScannerStartState: BarcodeScannerState = {};

export function barcodeScannerReducer(
  state: BarcodeScannerState | undefined = barcodeScannerStartState,
  _action: UnknownAction,
): BarcodeScannerState {
  return state;
}
