import type { UnknownAction } from 'redux';

export interface DriveStateState {
  lastLocations: unknown[];
  /** Absent while no position is known. */
  location?: { latitude: number; longitude: number };
}

export const driveStateStartState: DriveStateState = { lastLocations: [] };

export function driveStateReducer(
  state: DriveStateState | undefined = driveStateStartState,
  _action: UnknownAction,
): DriveStateState {
  return state;
}
