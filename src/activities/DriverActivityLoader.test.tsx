/*
 * Checks how the mounted loader turns changes of the store into steps of a shift: registrations,
 * requests for the instruction set, tracking and reminders. The real store and helper run, while
 * the calls that would report or request something are replaced by spies. What a test does before
 * open() counts as found at the start of the app, and what it does afterwards counts as a change.
 * That order decides whether a shift begins or is resumed.
 */
import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { BFFClient } from '@/core/bff/BFFClient';
import { configActions } from '@/core/configuration/state/configActions';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { deviceActions } from '@/core/device/state/deviceActions';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { preferencesStore } from '@/platform/storage/preferencesStore';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { LogoutInteractor } from '@/signin/signout/LogoutInteractor';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { DriverActivityLoader } from './DriverActivityLoader';
import { TrackingModule } from './drivestate/TrackingModule';
import { IncompleteWorkflowPopupController } from './reminders/IncompleteWorkflowPopupController';
import { WhatHappensPopupController } from './reminders/WhatHappensPopupController';
import { isInstructionsetMissing } from './requestInstructionset';
import { activityActionThunks } from './state/activityActionThunks';
import { activityReports } from './state/activityReports';

/**
 * The thunk that the store runs for a request, so its number of calls is the number of requests
 * sent.
 */
const requestIs = vi.fn(async () => undefined);
const registrations: number[] = [];
/**
 * Stands in the list for a resumed shift, whose start is registered only through
 * registerShiftStart(true). It keeps that case apart from a new start.
 */
const startIfMissing = -1;

beforeEach(() => {
  // The reset also drops rejections that an earlier test has queued but not used.
  requestIs.mockReset().mockResolvedValue(undefined);
  registrations.length = 0;
  vi.spyOn(ISCoreActions, 'requestIs').mockReturnValue(requestIs);
  vi.spyOn(activityActionThunks, 'sendRegistration').mockImplementation((id) => async () => {
    registrations.push(id);
  });
  vi.spyOn(activityActionThunks, 'registerShiftStart').mockImplementation((isResumed) => async () => {
    registrations.push(isResumed ? startIfMissing : FixedActionId.StartNewDriver);
  });
  // The sign-out handler throws when this gives false, so by default nothing is owed.
  vi.spyOn(activityReports, 'sendOwed').mockReturnValue(async () => true);
  store.dispatch(settingActions.setClearStorage());
  store.dispatch(deviceActions.setConnectionState(true));
});
// Unmounts the loader, so that its effects do not react to the next test's changes of the shared
// store.
afterEach(cleanup);

/**
 * Mounting runs helper.init() before the effects that watch the session, the vehicle and the
 * loading state, so their first values are taken as found at the start. The async act lets the
 * promises begun by the effects go on before the test does.
 */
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
  // Signing in first makes sure that logged_out is a change, as the effect runs only when the
  // value differs. That change unregisters the handler, so the next sign-out adds no second End.
  await act(async () => setLoggedInState('log_in_success'));
  await act(async () => setLoggedInState('logged_out'));
  await LogoutInteractor.prepareForLogout();
  expect(registrations).toHaveLength(2);
});

it('reports owed activities when a driver is signed in, when the backend is back, and for the next driver', async () => {
  vi.spyOn(BFFClient, 'isBffClientReady').mockReturnValue(true);
  const reportedFor: (string | undefined)[] = [];
  vi.spyOn(activityReports, 'sendOwed').mockReturnValue(async (_dispatch, getState) => {
    reportedFor.push(getState().auth.user?.sub);
    return true;
  });
  await open();
  // Without a driver there is nobody to report for.
  expect(reportedFor).toEqual([]);
  await act(async () => setSlices(store, { auth: { user: { sub: 'anna' } } }));
  await setConnected(false);
  // Forgets the reports made so far, so the expected list holds just one for the returning network
  // and one for the next driver.
  reportedFor.length = 0;
  await setConnected(true);
  await act(async () => setSlices(store, { auth: { user: { sub: 'ben' } } }));
  expect(reportedFor).toEqual(['anna', 'ben']);
});

// The handler registered at the linking throws while sendOwed gives false. It stays registered, so
// the same sign-out can be tried again and then succeeds.
it('a sign-out fails while an activity is not reported yet', async () => {
  await open();
  await linkVehicle();
  const sendOwed = vi.spyOn(activityReports, 'sendOwed').mockReturnValue(async () => false);
  await expect(LogoutInteractor.prepareForLogout()).rejects.toThrow('not reported');
  sendOwed.mockReturnValue(async () => true);
  await LogoutInteractor.prepareForLogout();
});

// Request 1 at the linking and request 2 at the first return fail. Request 3 succeeds, so the last
// return of the network sends none.
it('asks for the instruction set again when the network returns, until a request succeeds', async () => {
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

it('asks for the instruction set again after a while when the network was there all along', async () => {
  // Only these two functions are faked, so the repeat timers can be moved forward while everything
  // else keeps real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    requestIs.mockRejectedValueOnce('no answer').mockRejectedValueOnce('no answer');
    await open();
    await linkVehicle();
    await act(() => vi.advanceTimersByTimeAsync(29_000));
    expect(requestIs).toHaveBeenCalledTimes(1);
    // By 149 seconds both failures have been followed by a repeat, and the third request has
    // succeeded.
    await act(() => vi.advanceTimersByTimeAsync(120_000));
    expect(requestIs).toHaveBeenCalledTimes(3);

    // The fourth request fails, but the vehicle is unlinked before its repeat is due, so two more
    // minutes bring nothing. Only a new linking sends the fifth.
    requestIs.mockRejectedValueOnce('no answer');
    await act(async () => unlinkVehicle());
    await linkVehicle();
    await act(async () => unlinkVehicle());
    await act(() => vi.advanceTimersByTimeAsync(120_000));
    expect(requestIs).toHaveBeenCalledTimes(4);
    await linkVehicle();
    expect(requestIs).toHaveBeenCalledTimes(5);
  } finally {
    // Also done when a check fails, or the following tests would run with timers that stand still.
    vi.useRealTimers();
  }
});

it('asks again at growing intervals when the set cannot be read and no earlier one is stored', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    await open();
    await linkVehicle();
    // The request itself has succeeded here. It is the loading state that says the set is
    // unusable, and this must lead to repeats as well.
    await act(async () => setLoadingState(questionPathLoadingStates.loadingFailed));
    expect(isInstructionsetMissing()).toBe(true);
    // Two repeats fall into the first 95 seconds and none into the next 60, which shows that the
    // interval grows.
    await act(() => vi.advanceTimersByTimeAsync(95_000));
    expect(requestIs).toHaveBeenCalledTimes(3);
    await act(() => vi.advanceTimersByTimeAsync(60_000));
    expect(requestIs).toHaveBeenCalledTimes(3);
    // Nothing is requested without network, and at once when the network is back.
    await setConnected(false);
    await act(() => vi.advanceTimersByTimeAsync(60_000));
    expect(requestIs).toHaveBeenCalledTimes(3);
    await setConnected(true);
    expect(requestIs).toHaveBeenCalledTimes(4);
    await act(async () => setLoadingState(questionPathLoadingStates.actionsReady));
    // A whole hour without a request shows that no repeat is left waiting once the actions are
    // ready.
    await act(() => vi.advanceTimersByTimeAsync(3_600_000));
    expect(requestIs).toHaveBeenCalledTimes(4);
  } finally {
    vi.useRealTimers();
  }
});

it('does not repeat a request for an earlier vehicle that fails late', async () => {
  let fail = () => {};
  // The promise runs its function at once, so fail is already the real rejection when the request
  // is sent.
  requestIs.mockReturnValueOnce(new Promise((_, reject) => (fail = () => reject('no answer'))));
  await open();
  await linkVehicle();
  await act(async () => unlinkVehicle());
  await linkVehicle();
  // The first vehicle's request fails only now, after the second one's has succeeded. If that
  // failure counted, the returning network would cause a third request.
  await act(async () => fail());
  await setConnected(false);
  await setConnected(true);
  expect(requestIs).toHaveBeenCalledTimes(2);
});

it('continues the shift after a restart, and knows whether the instruction set is still missing', async () => {
  // Linked before open(), so the loader resumes the shift: it registers the start as resumed and
  // requests no instruction set.
  await linkVehicle();
  setLoadingState(questionPathLoadingStates.actionsReady);
  await open();
  expect(isInstructionsetMissing()).toBe(false);
  expect(registrations).toEqual([startIfMissing]);
  expect(requestIs).not.toHaveBeenCalled();

  setLoadingState(questionPathLoadingStates.loading);
  expect(isInstructionsetMissing()).toBe(true);
  await LogoutInteractor.prepareForLogout();
  // A resumed shift registers the sign-out handler too, so its end is reported like that of a new
  // one.
  expect(registrations).toEqual([startIfMissing, FixedActionId.End]);
});

it.each([
  { what: 'the vehicle is unlinked', change: () => unlinkVehicle() },
  { what: 'another driver has taken the vehicle', change: () => setLoggedInState('force_logout') },
  {
    what: 'the vehicle cannot be linked',
    change: () => setSlices(store, { auth: { vehicleLinkState: 'linkingError' } }),
  },
])('positions are no longer followed when $what', async ({ change }) => {
  const stopTracking = vi.spyOn(TrackingModule, 'stopTracking').mockImplementation(() => {});
  await linkVehicle();
  await open();
  await act(async () => change());
  // Exactly one call also shows that starting with a linked vehicle does not stop the tracking.
  expect(stopTracking).toHaveBeenCalledOnce();
});

// The first link state is neither linked nor unlinking, and in that case the helper stops tracking
// at the start.
it('a start without a vehicle ends the tracking that an earlier run has begun', async () => {
  const stopTracking = vi.spyOn(TrackingModule, 'stopTracking').mockImplementation(() => {});
  await open();
  expect(stopTracking).toHaveBeenCalledOnce();
});

it('tracking that the driver controls by hand ends only when another driver has taken the vehicle', async () => {
  const stopTracking = vi.spyOn(TrackingModule, 'stopTracking').mockImplementation(() => {});
  // In this mode the helper skips its usual stop after an unlinking. A forced logout calls the
  // tracking module directly and so ignores the mode.
  store.dispatch(configActions.setPartialConfig({ driveState: { mode: 'Manual' } }));
  await linkVehicle();
  await open();
  await act(async () => unlinkVehicle());
  expect(stopTracking).not.toHaveBeenCalled();
  await act(async () => setLoggedInState('force_logout'));
  expect(stopTracking).toHaveBeenCalledOnce();
});

it('reminders are allowed while the driver can work, and then those of the last run continue', async () => {
  const timerId = () => preferencesStore.getData('IncompleteWorkflowPopupTimer_timerId', 'backgroundApi');
  const allowed = () => setAllowed.mock.lastCall?.[0];
  const setAllowed = vi.spyOn(WhatHappensPopupController, 'setPopupAllowed');
  // Ends a timer that an earlier test may have left, before the id of the pretended last run is
  // stored.
  await IncompleteWorkflowPopupController.stop();
  await preferencesStore.setData('IncompleteWorkflowPopupTimer_timerId', '17', 'backgroundApi');
  await linkVehicle();
  setLoggedInState('log_in_success');
  setLoadingState(questionPathLoadingStates.actionsReady);
  const { activities } = store.getState().questionPath;
  // A current action with a feedback stands for a workflow that was begun and not finished. The
  // loader must then start a new timer, whose id replaces the stored 17.
  const begun = { ...activities, currentAction: {} as never, feedbacks: [{}] as never };
  setSlices(store, { questionPath: { activities: begun } });
  await open();
  expect(allowed()).toBe(true);
  expect(Number(await timerId())).toBeGreaterThan(0);
  expect(await timerId()).not.toBe('17');

  // Hides the list of the same name above: here it sets the fixed action whose questions are being
  // answered.
  const registrations = (fixedActionId: number) => {
    const { registrations } = store.getState().questionPath;
    const currentAction = { fixedActionId } as never;
    return act(async () =>
      setSlices(store, { questionPath: { registrations: { ...registrations, currentAction } } }),
    );
  };
  // Questions at the end of the shift switch the reminders off. The id 0 belongs to no such
  // workflow, so they are allowed again.
  await registrations(FixedActionId.EndDriver);
  expect(allowed()).toBe(false);
  await registrations(0);
  expect(allowed()).toBe(true);
  await act(async () => unlinkVehicle());
  expect(allowed()).toBe(false);
  // After the unlinking the stored id is back at 0, so no later run finds a timer to continue.
  expect(await timerId()).toBe('0');
});

/**
 * Writes the state directly, without the actions of a real unlinking, so the loader reacts to this
 * value alone. Tests wrap it in act to let the effects run before they check.
 */
function unlinkVehicle(): void {
  setSlices(store, { auth: { vehicleLinkState: 'not_linked' } });
}

function setLoggedInState(loggedInState: 'logged_out' | 'log_in_success' | 'force_logout'): void {
  setSlices(store, { auth: { loggedInState } });
}

function setLoadingState(loadingState: questionPathLoadingStates): void {
  setSlices(store, { questionPath: { loadingState } });
}
