export const driveStateActionTypes = {
  setDriveState: 'SET_DRIVE_STATE',
  setLocation: 'SET_LOCATION',
  setLastLocations: 'SET_LAST_LOCATIONS',
} as const;
