import type { UnknownAction } from 'redux';
import { trackingConstants } from '../../core/constants/trackingConstants';

export interface DriveStateState {
  /** "Standstill", "Rolling", "Driving" or "Stopping". */
  state: string;
  lastLocations: unknown[];
  /** Absent while no position is known. */
  location?: { latitude: number; longitude: number };
}

export const driveStateStartState: DriveStateState = {
  state: trackingConstants.STANDSTILL,
  lastLocations: [],
};

export function driveStateReducer(
  state: DriveStateState | undefined = driveStateStartState,
  _action: UnknownAction,
): DriveStateState {
  return state;
}
