import type { UnknownAction } from 'redux';
import {
  type DriveStateEventAction,
  type DriveStateEventDetails,
  DriveStateEventType,
  DriveStateActionTypes as types,
} from './driveStateEventActions';

/** The drive state of a fleet driver's vehicle, as the platform reports it. */
export interface DriveStateEventsState {
  currentDriveState: DriveStateEventDetails;
  previousDriveState: DriveStateEventDetails;
  /** False while the vehicle drives: the driver cannot begin an activity then. */
  isActivitySelectionEnabled: boolean;
}

const unknown: DriveStateEventDetails = { driveState: DriveStateEventType.UNKNOWN, timestamp: '' };

const driveStateEventsStartState: DriveStateEventsState = {
  currentDriveState: unknown,
  previousDriveState: unknown,
  isActivitySelectionEnabled: true,
};

export function driveStateEventsReducer(
  state: DriveStateEventsState | undefined = driveStateEventsStartState,
  unknownAction: UnknownAction,
): DriveStateEventsState {
  const action = unknownAction as DriveStateEventAction;
  switch (action.type) {
    case types.update:
      return { ...state, previousDriveState: state.currentDriveState, currentDriveState: action.payload };
    case types.reset:
      return driveStateEventsStartState;
    case types.setIsActivitySelectionEnabled:
      return { ...state, isActivitySelectionEnabled: action.payload };
    default:
      return state;
  }
}
