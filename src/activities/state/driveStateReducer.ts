import type { UnknownAction } from 'redux';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';
import type { PhoneClock } from '../drivestate/phoneClock';

export const driveStateActionTypes = {
  setDriveState: 'SET_DRIVE_STATE',
  setLocation: 'SET_LOCATION',
  setLastLocations: 'SET_LAST_LOCATIONS',
  clockChanged: 'CLOCK_CHANGED',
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
  /** Milliseconds since 1970. From this time on `lastLocations` has all positions of the driver. */
  completeFrom?: number;
}

export type DriveStateAction =
  | { type: typeof driveStateActionTypes.setDriveState; payload: DriveStateResult }
  | {
      type: typeof driveStateActionTypes.setLocation;
      payload: { location: LocationSample; savePositionInHistory: boolean };
    }
  | {
      type: typeof driveStateActionTypes.setLastLocations;
      payload: Pick<DriveStateState, 'completeFrom'> & { locations: readonly LocationSample[] };
    }
  /** `forward`: the milliseconds by which the phone's clock was put forward. */
  | { type: typeof driveStateActionTypes.clockChanged; payload: { clock: PhoneClock; forward: number } }
  | { type: typeof auth0ActionTypes.logout };

/** Three days of driving without a pause. Older positions are read from the database. */
const mostLocations = 50_000;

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
      if (!savePositionInHistory) return { ...state, location };
      const isFull = state.lastLocations.length >= mostLocations;
      return {
        ...state,
        location,
        lastLocations: [...state.lastLocations.slice(isFull ? mostLocations / 2 : 0), location],
        completeFrom: isFull ? undefined : state.completeFrom,
      };
    }
    case driveStateActionTypes.setLastLocations:
      return {
        ...state,
        lastLocations: action.payload.locations,
        completeFrom: action.payload.completeFrom,
      };
    case driveStateActionTypes.clockChanged: {
      const { clock, forward } = action.payload;
      const inNewTime = <Sample extends { time?: number }>(sample?: Sample) =>
        sample && { ...sample, clock, time: (sample.time ?? 0) + forward };
      return { ...state, location: inNewTime(state.location), stateLocation: inNewTime(state.stateLocation) };
    }
    case auth0ActionTypes.logout:
      return driveStateStartState;
    default:
      return state;
  }
}
