import type { UnknownAction } from 'redux';

export type DriveStateEventsState = Record<string, unknown>;

export const driveStateEventsStartState: DriveStateEventsState = {};

export function driveStateEventsReducer(
  state: DriveStateEventsState | undefined = driveStateEventsStartState,
  _action: UnknownAction,
): DriveStateEventsState {
  return state;
}
