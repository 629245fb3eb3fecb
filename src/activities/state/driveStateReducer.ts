import type { UnknownAction } from 'redux';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { DriveStateResult, LocationSample, Place } from '../data/LocationSample';
import type { PhoneClock } from '../drivestate/phoneClock';

export const driveStateActionTypes = {
  setDriveState: 'SET_DRIVE_STATE',
  setLocation: 'SET_LOCATION',
  setLastLocations: 'SET_LAST_LOCATIONS',
  setRoughPlace: 'SET_ROUGH_PLACE',
  clockChanged: 'CLOCK_CHANGED',
  positionLost: 'POSITION_LOST',
} as const;

export interface DriveStateState {
  /** "Standstill", "Rolling", "Driving" or "Stopping". */
  state: string;
  /** The drive state by the last position, while none has come for so long that the vehicle may have stopped. */
  lastSeenState?: string;
  /** Where that state began. */
  stateLocation?: LocationSample;
  /** Where the vehicle is; absent while no position is known. */
  location?: Pick<LocationSample, 'latitude' | 'longitude'> & Partial<LocationSample>;
  /** The last place that was too inexact for `location`. It can be older than that. */
  roughPlace?: Place;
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
  | { type: typeof driveStateActionTypes.setRoughPlace; payload: Place }
  /** `forward`: the milliseconds by which the phone's clock was put forward. */
  | { type: typeof driveStateActionTypes.clockChanged; payload: { clock: PhoneClock; forward: number } }
  | { type: typeof driveStateActionTypes.positionLost }
  | { type: typeof auth0ActionTypes.logout };

const { DRIVING, ROLLING, STANDSTILL, STOPPING } = trackingConstants;

/** Three days of driving without a pause. Older positions are read from the database. */
const mostLocations = 50_000;

const driveStateStartState: DriveStateState = {
  state: STANDSTILL,
  lastLocations: [],
};

export function driveStateReducer(
  state: DriveStateState | undefined = driveStateStartState,
  unknownAction: UnknownAction,
): DriveStateState {
  const action = unknownAction as DriveStateAction;
  switch (action.type) {
    case driveStateActionTypes.setDriveState:
      return {
        ...state,
        state: action.payload.state,
        stateLocation: action.payload.location,
        lastSeenState: undefined,
      };
    case driveStateActionTypes.positionLost:
      // Nobody can say that the vehicle drives, and the driver can choose an activity again.
      if (state.state !== DRIVING && state.state !== ROLLING) return state;
      return { ...state, state: STOPPING, lastSeenState: state.state };
    case driveStateActionTypes.setLocation: {
      const { location, savePositionInHistory } = action.payload;
      const seen = {
        ...state,
        location,
        state: state.lastSeenState ?? state.state,
        lastSeenState: undefined,
      };
      if (!savePositionInHistory) return seen;
      const isFull = state.lastLocations.length >= mostLocations;
      return {
        ...seen,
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
    case driveStateActionTypes.setRoughPlace:
      return { ...state, roughPlace: action.payload };
    case driveStateActionTypes.clockChanged: {
      const { clock, forward } = action.payload;
      const put = <Item extends { time?: number }>(item: Item) => ({
        ...item,
        time: (item.time ?? 0) + forward,
      });
      const inNewTime = <Sample extends Partial<LocationSample>>(sample?: Sample) =>
        sample && { ...put(sample), clock, places: sample.places?.map(put) };
      return {
        ...state,
        location: inNewTime(state.location),
        stateLocation: inNewTime(state.stateLocation),
        roughPlace: state.roughPlace && put(state.roughPlace),
      };
    }
    case auth0ActionTypes.logout:
      return driveStateStartState;
    default:
      return state;
  }
}
