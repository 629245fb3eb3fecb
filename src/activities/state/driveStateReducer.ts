import type { UnknownAction } from 'redux';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';

export const driveStateActionTypes = {
  setDriveState: 'SET_DRIVE_STATE',
  setLocation: 'SET_LOCATION',
  setLastLocations: 'SET_LAST_LOCATIONS',
} as const;

export interface DriveStateState {
  /** "Standstill", "Rolling", "Driving" or "Stopping". */
  state: string;
  /** Where that state began. */
  stateLocation?: LocationSample;
  /** Where the vehicle is; absent while no position is known. */
  location?: Pick<LocationSample, 'latitude' | 'longitude'> & Partial<LocationSample>;
  /** Oldest first. */
  lastLocations: readonly LocationSample[];
}

export type DriveStateAction =
  | { type: typeof driveStateActionTypes.setDriveState; payload: DriveStateResult }
  | {
      type: typeof driveStateActionTypes.setLocation;
      payload: { location: LocationSample; savePositionInHistory: boolean };
    }
  | { type: typeof driveStateActionTypes.setLastLocations; payload: { locations: readonly LocationSample[] } }
  | { type: typeof auth0ActionTypes.logout };

const driveStateStartState: DriveStateState = {
  state: trackingConstants.STANDSTILL,
  lastLocations: [],
};

export function driveStateReducer(
  state: DriveStateState | undefined = driveStateStartState,
  unknownAction: UnknownAction,
): DriveStateState {
  const action = unknownAction as DriveStateAction;
  switch (action.type) {
    case driveStateActionTypes.setDriveState:
      return { ...state, state: action.payload.state, stateLocation: action.payload.location };
    case driveStateActionTypes.setLocation: {
      const { location, savePositionInHistory } = action.payload;
      const { lastLocations } = state;
      return {
        ...state,
        location,
        lastLocations: savePositionInHistory ? [...lastLocations, location] : lastLocations,
      };
    }
    case driveStateActionTypes.setLastLocations:
      return { ...state, lastLocations: action.payload.locations };
    case auth0ActionTypes.logout:
      return driveStateStartState;
    default:
      return state;
  }
}
