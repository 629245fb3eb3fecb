import type { UnknownAction } from 'redux';

export type SetScanState = Record<string, unknown>;

export const setScanStartState: SetScanState = {};

export function setScanReducer(
  state: SetScanState | undefined = setScanStartState,
  _action: UnknownAction,
): SetScanState {
  return state;
}
