export const deviceActionTypes = {
  setDeviceSize: 'SET_DEVICE_SIZE',
  setDeviceOrientation: 'SET_DEVICE_ORIENTATION',
  setColorMode: 'SET_COLOR_MODE',
  setDeviceType: 'SET_DEVICE_TYPE',
  setDimensions: 'SET_DIMENSIONS',
  setConnectionState: 'SET_CONNECTION_STATE',
  setComUnitConnectionState: 'SET_COMUNIT_CONNECTION_STATE',
  setPendingUnlinkRequest: 'SET_PENDING_UNLINK_REQUEST',
} as const;
