import type { UnknownAction } from 'redux';
import { trackingConstants } from '../../core/constants/trackingConstants';
import { auth0ActionTypes } from '../../core/signin/state/auth0ActionTypes';
import type { DriveStateResult } from '../data/DriveStateResult';
import type { LocationSample } from '../data/LocationSample';
import { driveStateActionTypes as types } from './driveStateActionTypes';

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
  | { type: typeof types.setDriveState; payload: DriveStateResult }
  | {
      type: typeof types.setLocation;
      payload: { location: LocationSample; savePositionInHistory: boolean };
    }
  | { type: typeof types.setLastLocations; payload: { locations: readonly LocationSample[] } }
  | { type: typeof auth0ActionTypes.logout };

export const driveStateStartState: DriveStateState = {
  state: trackingConstants.STANDSTILL,
  lastLocations: [],
};

export function driveStateReducer(
  state: DriveStateState | undefined = driveStateStartState,
  unknownAction: UnknownAction,
): DriveStateState {
  const action = unknownAction as DriveStateAction;
  switch (action.type) {
    case types.setDriveState:
      return { ...state, state: action.payload.state, stateLocation: action.payload.location };
    case types.setLocation: {
      const { location, savePositionInHistory } = action.payload;
      const { lastLocations } = state;
      return {
        ...state,
        location,
        lastLocations: savePositionInHistory ? [...lastLocations, location] : lastLocations,
      };
    }
    case types.setLastLocations:
      return { ...state, lastLocations: action.payload.locations };
    case auth0ActionTypes.logout:
      return driveStateStartState;
    default:
      return state;
  }
}
