import type { AppThunk } from '@/core/store/storeTypes';
import type { DeviceAction, DeviceState } from './deviceReducer';
import { deviceActionTypes } from './deviceReducer';

/** The orientation listener's own spelling of an unknown orientation. */
const unknownOrientation = 'UNKOWN';

const send =
  (action: DeviceAction): AppThunk =>
  (dispatch) => {
    dispatch(action);
  };

export const deviceActions = {
  setDeviceType: (deviceType: DeviceState['deviceType']) =>
    send({ type: deviceActionTypes.setDeviceType, deviceType }),

  setDeviceSize: (size: DeviceState['size']) => send({ type: deviceActionTypes.setDeviceSize, size }),

  /** An unknown orientation leaves the last one in place. */
  setDeviceOrientation:
    (orientation?: string): AppThunk =>
    (dispatch) => {
      if (!orientation || orientation === unknownOrientation) return;
      dispatch({ type: deviceActionTypes.setDeviceOrientation, orientation });
    },

  setColorMode: (colorMode: DeviceState['colorMode']) =>
    send({ type: deviceActionTypes.setColorMode, colorMode }),

  setDimensions: (width: number, height: number) =>
    send({ type: deviceActionTypes.setDimensions, dimensions: { width, height } }),

  /** Reports a change only, with the time of the loss. */
  setConnectionState:
    (isConnected: DeviceState['isConnected']): AppThunk =>
    (dispatch, getState) => {
      if (getState().device.isConnected === isConnected) return;
      const payload = isConnected === true ? undefined : Date.now() / 1000;
      dispatch({ type: deviceActionTypes.setConnectionState, isConnected, payload });
    },

  /** Reports a change only. `timestamp` is in seconds since 1970. */
  setComUnitConnectionState:
    (connected: boolean, timestamp?: number): AppThunk =>
    (dispatch, getState) => {
      if (getState().device.comUnitConnectionState === connected) return;
      const payload = { connectedState: connected, timestamp };
      dispatch({ type: deviceActionTypes.setComUnitConnectionState, payload });
    },
};
