import type { UnknownAction } from 'redux';

export interface DeviceState {
  deviceType?: 'tablet' | 'phone';
  size: 'small' | 'medium' | 'large';
  dimensions: { width?: number; height?: number };
  orientation: string;
  colorMode: 'lightMode' | 'darkMode';
  /** Whether the internet is reachable; null while the device does not know yet. */
  isConnected?: boolean | null;
  comUnitConnectionState: boolean;
}

export const deviceStartState: DeviceState = {
  size: 'medium',
  dimensions: {},
  orientation: '',
  colorMode: 'lightMode',
  comUnitConnectionState: true,
};

export function deviceReducer(
  state: DeviceState | undefined = deviceStartState,
  _action: UnknownAction,
): DeviceState {
  return state;
}
