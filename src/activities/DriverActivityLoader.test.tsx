import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deviceActions } from '../core/device/state/deviceActions';
import { settingActions } from '../core/device/state/settingActions';
import { LogoutInteractor } from '../core/signin/LogoutInteractor';
import { auth0ActionTypes } from '../core/signin/state/auth0ActionTypes';
import { stateRestored } from '../core/store/rootReducer';
import { store } from '../core/store/store';
import { ISCoreActions } from '../instructionset/ISCoreActions';
import { FixedActionId } from '../instructionset/store/FixedActionId';
import { questionPathLoadingStates } from '../questionpath/state/questionPathLoadingStates';
import { DriverActivityLoader } from './DriverActivityLoader';
import { isInstructionsetMissing } from './requestInstructionset';
import { activityActionThunks } from './state/activityActionThunks';

const requestIs = vi.fn(async () => undefined);
const registrations: number[] = [];

beforeEach(() => {
  requestIs.mockReset().mockResolvedValue(undefined);
  registrations.length = 0;
  vi.spyOn(ISCoreActions, 'requestIs').mockReturnValue(requestIs);
  vi.spyOn(activityActionThunks, 'sendRegistration').mockImplementation((id) => async () => {
    registrations.push(id);
  });
  store.dispatch(settingActions.setClearStorage());
  store.dispatch(deviceActions.setConnectionState(true));
});
afterEach(cleanup);

const open = () =>
  act(async () => {
    render(
      <Provider store={store}>
        <DriverActivityLoader />
      </Provider>,
    );
  });

const linkVehicle = () =>
  act(async () => {
    const payload = { id: 12, code: '123', sessionId: 's-1' };
    store.dispatch({ type: auth0ActionTypes.linkVehicle, payload });
  });

const setConnected = (isConnected: boolean) =>
  act(async () => void store.dispatch(deviceActions.setConnectionState(isConnected)));

it('begins the shift with the vehicle, and ends it at the sign-out', async () => {
  await open();
  expect(requestIs).not.toHaveBeenCalled();
  await linkVehicle();
  expect(registrations).toEqual([FixedActionId.StartNewDriver]);
  expect(requestIs).toHaveBeenCalledTimes(1);

  await LogoutInteractor.prepareForLogout();
  expect(registrations).toEqual([FixedActionId.StartNewDriver, FixedActionId.End]);
  await act(async () => setLoggedInState('log_in_success'));
  await act(async () => setLoggedInState('logged_out'));
  await LogoutInteractor.prepareForLogout();
  expect(registrations).toHaveLength(2);
});

it('asks for the instruction set again when the network returns, until it can be asked for', async () => {
  requestIs.mockRejectedValue('no network');
  await open();
  await linkVehicle();
  await setConnected(false);
  await setConnected(true);
  expect(requestIs).toHaveBeenCalledTimes(2);
  requestIs.mockResolvedValue(undefined);
  await setConnected(false);
  await setConnected(true);
  await setConnected(false);
  await setConnected(true);
  expect(requestIs).toHaveBeenCalledTimes(3);
});

it('goes on with the shift of a closed app, and knows when its instruction set had not arrived', async () => {
  await linkVehicle();
  setLoadingState(questionPathLoadingStates.actionsReady);
  await open();
  expect(isInstructionsetMissing()).toBe(false);
  expect(registrations).toEqual([]);
  expect(requestIs).not.toHaveBeenCalled();

  setLoadingState(questionPathLoadingStates.loading);
  expect(isInstructionsetMissing()).toBe(true);
  await LogoutInteractor.prepareForLogout();
  expect(registrations).toEqual([FixedActionId.End]);
});

function setLoggedInState(loggedInState: 'logged_out' | 'log_in_success'): void {
  const { auth } = store.getState();
  store.dispatch({ type: stateRestored, payload: { auth: { ...auth, loggedInState } } });
}

function setLoadingState(loadingState: questionPathLoadingStates): void {
  const { questionPath } = store.getState();
  store.dispatch({ type: stateRestored, payload: { questionPath: { ...questionPath, loadingState } } });
}
