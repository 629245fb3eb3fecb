import type { UnknownAction } from 'redux';
import { linkVehicleActionTypes } from '@/vehiclelink/state/linkVehicleActions';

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

export interface DeviceState {
  deviceType?: 'tablet' | 'phone';
  size: 'small' | 'medium' | 'large';
  dimensions: { width?: number; height?: number };
  /** The device's own name for the orientation, for example "PORTRAIT" or "LANDSCAPE-LEFT". */
  orientation: string;
  colorMode: 'lightMode' | 'darkMode';
  /** Whether the internet is reachable; null while the device does not know yet. */
  isConnected?: boolean | null;
  /** Whether the vehicle's communication unit is connected. */
  comUnitConnectionState: boolean;
}

export type DeviceAction =
  | { type: typeof deviceActionTypes.setDeviceType; deviceType: DeviceState['deviceType'] }
  | { type: typeof deviceActionTypes.setDeviceSize; size: DeviceState['size'] }
  | { type: typeof deviceActionTypes.setDeviceOrientation; orientation: string }
  | { type: typeof deviceActionTypes.setColorMode; colorMode: DeviceState['colorMode'] }
  | { type: typeof deviceActionTypes.setDimensions; dimensions: { width: number; height: number } }
  | {
      type: typeof deviceActionTypes.setConnectionState;
      isConnected: DeviceState['isConnected'];
      /** When the connection was lost, in seconds since 1970; absent while connected. */
      payload?: number;
    }
  | {
      type: typeof deviceActionTypes.setComUnitConnectionState;
      payload: { connectedState: boolean; timestamp?: number };
    }
  | { type: typeof linkVehicleActionTypes.setVehicleData };

export const deviceStartState: DeviceState = {
  size: 'medium',
  dimensions: {},
  orientation: '',
  colorMode: 'lightMode',
  comUnitConnectionState: true,
};

export function deviceReducer(
  state: DeviceState | undefined = deviceStartState,
  unknownAction: UnknownAction,
): DeviceState {
  const action = unknownAction as DeviceAction;
  switch (action.type) {
    case deviceActionTypes.setDeviceType:
      return { ...state, deviceType: action.deviceType };
    case deviceActionTypes.setDeviceSize:
      return { ...state, size: action.size };
    case deviceActionTypes.setDeviceOrientation:
      return { ...state, orientation: action.orientation };
    case deviceActionTypes.setColorMode:
      return { ...state, colorMode: action.colorMode };
    case deviceActionTypes.setDimensions: {
      const { width, height } = action.dimensions;
      return { ...state, dimensions: { width, height } };
    }
    case deviceActionTypes.setConnectionState:
      return { ...state, isConnected: action.isConnected };
    case deviceActionTypes.setComUnitConnectionState:
      return { ...state, comUnitConnectionState: action.payload.connectedState };
    // The unit of a newly linked vehicle counts as connected until it reports something else.
    case linkVehicleActionTypes.setVehicleData:
      return { ...state, comUnitConnectionState: true };
    default:
      return state;
  }
}
