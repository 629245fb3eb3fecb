import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { expect, test, vi } from 'vitest';
import type { AppStore } from '@/core/store/storeTypes';
import { deviceActions } from './deviceActions';
import { type DeviceState, deviceReducer, deviceStartState } from './deviceReducer';

function startDevice(device: DeviceState = deviceStartState) {
  const actions: UnknownAction[] = [];
  const reducer = combineReducers({
    device: (state: DeviceState | undefined, action: UnknownAction) => {
      actions.push(action);
      return deviceReducer(state, action);
    },
  });
  const store = configureStore({ reducer, preloadedState: { device } }) as unknown as AppStore;
  actions.length = 0;
  return { store, actions, device: () => store.getState().device };
}

test('a lost network is reported once, with the time of the loss in seconds', () => {
  vi.spyOn(Date, 'now').mockReturnValue(1_700_000_000_250);
  const { store, actions, device } = startDevice();

  store.dispatch(deviceActions.setConnectionState(false));
  store.dispatch(deviceActions.setConnectionState(false));
  store.dispatch(deviceActions.setConnectionState(true));

  expect(actions).toEqual([
    { type: 'SET_CONNECTION_STATE', isConnected: false, payload: 1_700_000_000.25 },
    { type: 'SET_CONNECTION_STATE', isConnected: true, payload: undefined },
  ]);
  expect(device().isConnected).toBe(true);
});

test('a network that was known before a restart is not reported again', () => {
  const { store, actions } = startDevice({ ...deviceStartState, isConnected: true });
  store.dispatch(deviceActions.setConnectionState(true));
  expect(actions).toEqual([]);

  store.dispatch(deviceActions.setConnectionState(null));
  expect(actions).toMatchObject([{ isConnected: null, payload: expect.any(Number) }]);
});

test.each([
  ['UNKOWN', 'PORTRAIT'],
  ['', 'PORTRAIT'],
  [undefined, 'PORTRAIT'],
  ['UNKNOWN', 'UNKNOWN'],
  ['LANDSCAPE-LEFT', 'LANDSCAPE-LEFT'],
])('orientation %o after PORTRAIT leaves %s', (reported, kept) => {
  const { store, device } = startDevice({ ...deviceStartState, orientation: 'PORTRAIT' });
  store.dispatch(deviceActions.setDeviceOrientation(reported));
  expect(device().orientation).toBe(kept);
});

test('the communication unit of a newly linked vehicle counts as connected', () => {
  const { store, actions, device } = startDevice();
  store.dispatch(deviceActions.setComUnitConnectionState(true, 5));
  expect(actions).toEqual([]);

  store.dispatch(deviceActions.setComUnitConnectionState(false, 7));
  expect(actions[0]?.payload).toEqual({ connectedState: false, timestamp: 7 });
  expect(device().comUnitConnectionState).toBe(false);

  store.dispatch({ type: 'SET_VEHICLE_DATA', payload: {} });
  expect(device().comUnitConnectionState).toBe(true);
});

test('the device is described as the screens report it', () => {
  const { store, device } = startDevice();
  store.dispatch(deviceActions.setDeviceType('tablet'));
  store.dispatch(deviceActions.setDeviceSize('large'));
  store.dispatch(deviceActions.setColorMode('darkMode'));
  store.dispatch(deviceActions.setDimensions(1280, 800));
  expect(device()).toEqual({
    ...deviceStartState,
    deviceType: 'tablet',
    size: 'large',
    colorMode: 'darkMode',
    dimensions: { width: 1280, height: 800 },
  });
});
