import type { UnknownAction } from 'redux';

export interface SetScanState {
  /** The product that the driver added after a scan. */
  unPlannedItem?: { PlanningId: number; [field: string]: unknown };
}

export const setScanStartState: SetScanState = {};

export function setScanReducer(
  state: SetScanState | undefined = setScanStartState,
  _action: UnknownAction,
): SetScanState {
  return state;
}
