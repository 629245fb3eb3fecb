/** The drive states that the fleet platform reports. Those that the phone finds itself begin with a capital. */
export const DriveStateEventType = {
  UNKNOWN: 'unknown',
  ROLLING: 'rolling',
  DRIVING: 'driving',
  STOPPING: 'stopping',
  STANDSTILL: 'standstill',
} as const;

export interface DriveStateEventDetails {
  driveState: (typeof DriveStateEventType)[keyof typeof DriveStateEventType];
  /** A date text; empty while nothing is known. */
  timestamp: string;
}

export const DriveStateActionTypes = {
  update: 'DRIVE_STATES_UPDATE',
  reset: 'DRIVE_STATES_RESET',
  setIsActivitySelectionEnabled: 'DRIVE_STATES_SET_IS_ACTIVITY_SELECTION_ENABLED',
} as const;

/** Actions for the drive state that the fleet platform reports. */
export const DriveStateActions = {
  updateDriveStates: (details: DriveStateEventDetails) => ({
    type: DriveStateActionTypes.update,
    payload: details,
  }),
  resetDriveStates: () => ({ type: DriveStateActionTypes.reset }),
  setIsActivitySelectionEnabled: (isEnabled: boolean) => ({
    type: DriveStateActionTypes.setIsActivitySelectionEnabled,
    payload: isEnabled,
  }),
};

export type DriveStateEventAction = ReturnType<(typeof DriveStateActions)[keyof typeof DriveStateActions]>;
