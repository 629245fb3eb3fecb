import type { DriveStateEventDetails } from './DriveStateEventDetails';

export const DriveStateActionTypes = {
  update: 'DRIVE_STATES_UPDATE',
  reset: 'DRIVE_STATES_RESET',
  setIsActivitySelectionEnabled: 'DRIVE_STATES_SET_IS_ACTIVITY_SELECTION_ENABLED',
} as const;

/** What changes the drive state that the fleet platform reports. */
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
