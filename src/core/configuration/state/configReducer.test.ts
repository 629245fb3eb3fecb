/*
 * Runs configuration actions through the reducer and compares the resulting state with
 * `configStartState`. A single helper builds the state for each test from its own list of actions,
 * so nothing carries over between runs. Expected values are mostly spread from the start state,
 * which also proves that the fields not mentioned kept their defaults.
 */
import type { UnknownAction } from 'redux';
import { expect, test, vi } from 'vitest';
import type { Environment } from '@/core/environments/environments';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';
import type { ConfigState, DashboardCard } from './ConfigState';
import { configActions } from './configActions';
import { configReducer, configStartState } from './configReducer';

/** Returns the state after all these actions. Thunks are run. */
function configure(...actions: unknown[]): ConfigState {
  let state = configStartState;
  // A thunk gets this same `dispatch`, so the plain actions it sends reach the reducer too. It
  // gets no `getState`, so a thunk that needs one cannot run here.
  const dispatch = ((action: unknown) => {
    if (typeof action === 'function') return action(dispatch);
    state = configReducer(state, action as UnknownAction);
    return action;
  }) as AppDispatch;
  for (const action of actions) dispatch(action as UnknownAction);
  return state;
}

test('a sign-out removes the features, and keeps the settings of the last vehicle and the driver', () => {
  const state = configure(
    configActions.setPartialConfig({ atWork: { textMessaging: 'Available' } }),
    configActions.setMapType('satellite'),
    configActions.setTimezone('Europe/Warsaw'),
    configActions.setActiveVeldorModules([{ id: 10, label: 'ServiceTimes', icon: '', iconType: 'icomoon' }]),
    configActions.updateVeldorFeatureConfig({ messaging: 'Available' }),
    { type: 'LOGOUT' },
  );

  // `activeVeldorModules` and `veldorFeaturesConfig` come from the spread, so they must be back at
  // their start values, while the three settings survive the sign-out.
  expect(state).toEqual({
    ...configStartState,
    atWork: { ...configStartState.atWork, textMessaging: 'Available' },
    map: { ...configStartState.map, mapType: 'satellite' },
    user: { timezone: 'Europe/Warsaw' },
  });
});

test('a partial configuration changes only the fields that it names, and replaces a list as a whole', () => {
  const state = configure(
    configActions.setPartialConfig({ general: { unSupportedBarcodeTypes: ['ITF', 'AZTEC'] } }),
    configActions.setPartialConfig({
      general: { unSupportedBarcodeTypes: ['QR_CODE'] },
      questionPath: { whatHappensRepeatIntervalInSec: 30 },
    }),
  );

  // Lists are not merged: ['ITF', 'AZTEC'] followed by ['QR_CODE'] gives one entry, not three.
  expect(state.general).toEqual({ ...configStartState.general, unSupportedBarcodeTypes: ['QR_CODE'] });
  expect(state.questionPath).toEqual({
    ...configStartState.questionPath,
    whatHappensRepeatIntervalInSec: 30,
  });
});

test('an option that the backend set to an unknown number has no name left', () => {
  // The key is present with the value undefined, and that overwrites the default 'Available'.
  // Leaving the key out would keep the default.
  const state = configure(configActions.setPartialConfig({ atWork: { planning: undefined } }));
  expect(state.atWork.planning).toBeUndefined();
});

test('the dashboard accepts an unknown card, and loses it when it is reset', () => {
  const card = 'nightWork' as DashboardCard;
  const changed = configure(configActions.changeDashboardValue({ key: card, value: 'Available' }));
  expect(changed.serviceTimes.dashboard).toMatchObject({ nightWork: 'Available', drivingTime: 'Available' });

  // `as never` gets an argument of the wrong shape past the type check. The reset that follows
  // must still end at the default cards.
  const changes = [
    configActions.updateDashboardValue({ dashboard: {}, other: 1 } as never),
    configActions.setDashboardValue(),
  ];
  expect(configure(...changes)).toEqual(configStartState);
});

test('each action sets its own field', () => {
  const region = { latitude: 52, longitude: 5, latitudeDelta: 0.1, longitudeDelta: 0.1 };
  const state = configure(
    configActions.setMapProvider(6),
    configActions.setCurrentRegion(region),
    configActions.setUserDraggingMap(true),
    configActions.setMapColorMode('darkMode'),
    configActions.setSocialLogin(true),
    configActions.setServiceTimesAvailability('AvailableWithPopup'),
    configActions.enableEcoReporting('Available'),
  );

  expect(state).toMatchObject({
    map: { provider: 6, currentRegion: region, isUserDraggingMap: true, colorMode: 'darkMode' },
    isSocialLogin: true,
    atWork: { serviceTimes: 'AvailableWithPopup' },
    features: { ecoReporting: 'Available' },
  });
});

test('the log names the chosen environment and none of its settings', () => {
  // The whole list of calls is compared below, so one more info line, or a setting added to this
  // one, fails the test.
  const info = vi.spyOn(logger, 'info');
  const environment = { name: 'Test', driverBFF: 'x', messagingConfig: { encrypt_key: 'k' } } as Environment;

  // `toBe` demands the very object that was passed in, not an equal copy.
  expect(configure(configActions.setEnvironment(environment)).environment).toBe(environment);
  expect(info.mock.calls).toEqual([['CONFIG', 'configActions.setEnvironment: ', 'Test']]);
});

test.each(['UPDATE_LOADING_STATE', 'SET_DEVICE_SIZE'])('%s leaves the configuration as it is', (type) => {
  // Identity matters here, because an equal copy would look like a change to code that compares by
  // reference.
  expect(configure({ type })).toBe(configStartState);
});
