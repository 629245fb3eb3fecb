import type { UnknownAction } from 'redux';

export type EcoReportingState = Record<string, unknown>;

export const ecoReportingStartState: EcoReportingState = {};

export function ecoReportingReducer(
  state: EcoReportingState | undefined = ecoReportingStartState,
  _action: UnknownAction,
): EcoReportingState {
  return state;
}
