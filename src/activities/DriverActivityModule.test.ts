import { type Action, ActionType } from 'questionpath';
import { newAction } from 'questionpath/testing/newAction';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Activity, Vehicle } from '@/core/activity/Activity';
import { BFFClient } from '@/core/bff/BFFClient';
import type { BffMessage } from '@/core/bff/BffMessage';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { QuestionPathClosedReason } from '@/questionpath/reports/questionPathMessageTypes';
import { DriverActivityModule } from './DriverActivityModule';
import { ActivityDbHelper } from './data/ActivityDbHelper';
import { IncompleteWorkflowPopupController } from './reminders/IncompleteWorkflowPopupController';
import { WhatHappensPopupController } from './reminders/WhatHappensPopupController';
import { activityActionThunks } from './state/activityActionThunks';

const start = new Date('2026-03-02T08:00:00Z').getTime();
const at = (minute: number) => start + minute * 60_000;
const vehicle = new Vehicle(12, 'T12');
const LOADING = 1003;

/** The activities that the office gets: the action and the minute at which it began. */
let reported: [actionId: string, minute: number][];
let standstillReminder: string[];

beforeEach(async () => {
  vi.useFakeTimers({ now: at(0), toFake: ['Date'] });
  store.dispatch(settingActions.setClearStorage());
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  await ActivityDbHelper.cleanupActivitiesHelper(db);
  reported = [];
  vi.spyOn(BFFClient, 'sendMessage').mockImplementation(async ({ body }: BffMessage) => {
    const { actionId, creationTimestamp } = JSON.parse(body!);
    reported.push([actionId, (new Date(creationTimestamp).getTime() - start) / 60_000]);
  });
  standstillReminder = [];
  for (const name of ['start', 'stop'] as const) {
    vi.spyOn(WhatHappensPopupController, name).mockImplementation(
      async () => void standstillReminder.push(name),
    );
  }
  vi.spyOn(IncompleteWorkflowPopupController, 'start').mockResolvedValue();
  vi.spyOn(IncompleteWorkflowPopupController, 'showImmediatePopup').mockResolvedValue();
  const known = [actionOf(LOADING), actionOf(1004)];
  const getActionsFromIds = async (ids: number[]) => known.filter(({ id }) => ids.includes(id));
  questionPathActions.__setDbHelper({ getActionsFromIds } as never);

  // While no driver is signed in, a drive state is only remembered.
  await drive('Standstill', -10);
  signInWithVehicle('driver|1');
  setSlices(store, {
    activityReducer: {
      selectedActivityDateRange: { startTime: new Date(at(-60)), endTime: new Date(at(0)) },
    },
  });
});
afterEach(() => {
  questionPathActions.__setDbHelper();
  vi.useRealTimers();
});

function signInWithVehicle(sub: string): void {
  setSlices(store, {
    auth: {
      selectedAppVersion: 'v1',
      loggedInState: 'log_in_success',
      vehicleLinkState: 'linked',
      vehicle: { id: '12', code: 'T12' },
      user: { sub },
    },
  });
}

const actionOf = (id: number, closeQpWhenDriving = false) => newAction({ id, textId: 5, closeQpWhenDriving });

function drive(state: string, minute: number, position: object = { latitude: 52, longitude: 5 }) {
  vi.setSystemTime(at(minute));
  const location = { time: at(minute), speed: 0, ...position } as never;
  return DriverActivityModule.setDriveState({ state, location });
}

/** The driver begins an activity; a busy one waits for answers. */
async function choose(actionId: number, minute: number, workflow?: Action): Promise<void> {
  vi.setSystemTime(at(minute));
  const activity = new Activity(undefined, undefined, actionId, 'Loading', vehicle, new Date(at(minute)));
  await store.dispatch(activityActionThunks.insertActivity(activity));
  if (workflow) {
    const { activities } = store.getState().questionPath;
    const answered = { ...activities, currentAction: workflow, feedbacks: [{}] as never };
    setSlices(store, { questionPath: { activities: answered } });
  }
}

const current = () => store.getState().activityReducer.currentActivity;

it('a drive begins where the vehicle began to roll, and ends where it began to stop', async () => {
  await drive('Rolling', 1, { latitude: 52.1, longitude: 5.1 });
  await drive('Rolling', 2);
  await drive('Driving', 3);
  expect(current()).toMatchObject({ actionId: 1, latitude: 52.1, userId: 'driver|1', vehicle: { id: 12 } });
  await drive('Stopping', 30);
  await drive('Driving', 31);
  await drive('Stopping', 40);
  await drive('Stopping', 40.5);
  await drive('Standstill', 41);
  expect(reported).toEqual([
    ['1', 1],
    ['2', 40],
  ]);
  const db = store.getState().activityReducer.db!;
  const { rows } = await db.executeQuery('SELECT endTime FROM activities WHERE actionId = 1');
  expect(rows.item(0)).toEqual({ endTime: at(40) });
});

it('drive states that come all at once are handled one after the other', async () => {
  await Promise.all([drive('Driving', 1), drive('Stopping', 5), drive('Standstill', 6), drive('Driving', 7)]);
  expect(reported).toEqual([
    ['1', 1],
    ['2', 5],
    ['1', 7],
  ]);
});

it('a failing reminder holds up neither the drive nor later activities', async () => {
  vi.spyOn(WhatHappensPopupController, 'stop').mockRejectedValueOnce(new Error('no'));
  await drive('Driving', 1);
  await drive('Stopping', 20);
  await drive('Standstill', 21);
  expect(reported).toEqual([
    ['1', 1],
    ['2', 20],
  ]);
});

it('without a signed-in driver or a vehicle nothing is registered', async () => {
  setSlices(store, { auth: { vehicleLinkState: 'not_linked' } });
  await drive('Driving', 1);
  setSlices(store, { auth: { vehicleLinkState: 'linked', loggedInState: 'force_logout' } });
  await drive('Standstill', 2);
  expect(reported).toEqual([]);
});

describe('a workflow that waits for answers', () => {
  it('goes on after the drive, from the time when the vehicle began to stop', async () => {
    await choose(LOADING, 1, actionOf(LOADING));
    await drive('Driving', 10);
    expect(IncompleteWorkflowPopupController.start).toHaveBeenCalledOnce();
    await drive('Stopping', 20);
    await drive('Standstill', 21);
    expect(reported).toEqual([
      ['1003', 1],
      ['1', 10],
      ['1003', 20],
    ]);
    expect(current()).toMatchObject({ actionId: LOADING, textId: 5, endTime: undefined });
  });

  it('ends with the drive when its action says so', async () => {
    const closeQp = vi.spyOn(ISCoreActions, 'closeQp').mockReturnValue(async () => undefined);
    await choose(LOADING, 1, actionOf(LOADING, true));
    await drive('Driving', 10);
    expect(closeQp).toHaveBeenCalledWith(ActionType.Activity, QuestionPathClosedReason.ClosedByDriving);
    expect(IncompleteWorkflowPopupController.start).not.toHaveBeenCalled();
  });

  it('ends with the drive only once, even if the next action names the first one as its next', async () => {
    const pair = [actionOf(LOADING, true), actionOf(1004, true)];
    const closeQp = vi.spyOn(ISCoreActions, 'closeQp').mockReturnValue(async (_dispatch, getState) => {
      const next = pair.find(({ id }) => id !== getState().questionPath.activities.currentAction?.id)!;
      await choose(next.id, 10, next);
    });
    await choose(LOADING, 1, pair[0]);
    await drive('Driving', 10);
    expect(closeQp).toHaveBeenCalledTimes(2);
    expect(reported.slice(-5)).toEqual([
      ['1', 10],
      ['1004', 10],
      ['1', 10],
      [String(LOADING), 10],
      ['1', 10],
    ]);
  });

  it.each([
    { what: 'the vehicle stood still before', history: 2, closes: false },
    { what: 'its action closes with a drive', history: LOADING, closes: true },
  ])('does not go on after the drive, and no standstill begins, when $what', async ({ history, closes }) => {
    vi.spyOn(ISCoreActions, 'closeQp').mockReturnValue(async () => undefined);
    await choose(history, 1, actionOf(LOADING, closes));
    await drive('Driving', 10);
    await drive('Stopping', 20);
    await drive('Standstill', 21);
    expect(reported).toHaveLength(2);
    expect(current()).toMatchObject({ actionId: 1, endTime: undefined });
  });

  it('is found among earlier activities when the instruction set does not know the newest one', async () => {
    await choose(1004, 1);
    await choose(1999, 2, actionOf(1004));
    await drive('Driving', 10);
    await drive('Standstill', 20);
    expect(reported.at(-1)).toEqual(['1004', 20]);
  });

  it('is found in the present days, even if the history page shows others', async () => {
    await choose(LOADING, 1, actionOf(LOADING));
    const lastWeek = [new Activity(7, undefined, 1004, 'Refuelling', vehicle, new Date(at(-9000)))];
    setSlices(store, {
      activityReducer: {
        selectedActivityDateRange: { startTime: new Date(at(-12_000)), endTime: new Date(at(-9000)) },
        activityData: lastWeek,
      },
    });
    await drive('Driving', 10);
    await drive('Standstill', 20);
    expect(reported.at(-1)).toEqual(['1003', 20]);
  });

  it.each([
    { option: 'Enabled', popups: [0, 1, 1, 2] },
    { option: 'Disabled', popups: [0, 0, 0, 0] },
  ] as const)('brings an immediate reminder while moving: $option', async ({ option, popups }) => {
    const { questionPath } = defaultConfig;
    setSlices(store, { config: { questionPath: { ...questionPath, closeQpWhenDriving: option } } });
    await choose(LOADING, 1, actionOf(LOADING));
    const counts = [];
    for (const [state, minute] of [
      ['Standstill', 2],
      ['Rolling', 3],
      ['Rolling', 4],
      ['Driving', 5],
    ] as const) {
      await drive(state, minute);
      counts.push(vi.mocked(IncompleteWorkflowPopupController.showImmediatePopup).mock.calls.length);
    }
    expect(counts).toEqual(popups);
  });
});

describe('what the driver has chosen himself', () => {
  it.each([
    { what: 'without questions', workflow: undefined },
    { what: 'with questions', workflow: actionOf(1004) },
  ])('goes on at the standstill if chosen while the vehicle was stopping, $what', async ({ workflow }) => {
    await choose(LOADING, 1);
    await drive('Driving', 10);
    await drive('Stopping', 20);
    await choose(1004, 20.5, workflow);
    await drive('Standstill', 21);
    expect(reported.slice(2)).toEqual([['1004', 20.5]]);
    expect(current()).toMatchObject({ actionId: 1004, endTime: undefined });
  });

  it('goes on when a drive state comes at the same moment', async () => {
    await drive('Driving', 10);
    await drive('Stopping', 20);
    await Promise.all([choose(LOADING, 20.9), drive('Standstill', 21)]);
    expect(reported.slice(1)).toEqual([['1003', 20.9]]);
  });

  it('is the current activity when the first position comes at the same moment', async () => {
    await choose(2, 1);
    let write = () => {};
    const writing = new Promise<void>((resolve) => (write = resolve));
    const locate = vi.spyOn(ActivityDbHelper, 'updateActivityLocation').mockReturnValueOnce(writing);
    const driveState = drive('Standstill', 2);
    await vi.waitFor(() => expect(locate).toHaveBeenCalled());
    const chosen = choose(LOADING, 2);
    await Promise.race([chosen, new Promise((resolve) => setTimeout(resolve, 50))]);
    write();
    await Promise.all([chosen, driveState]);
    expect(current()).toMatchObject({ actionId: LOADING });
    const [loading, standstill] = store.getState().activityReducer.activityData;
    expect([loading?.endTime, standstill?.endTime]).toEqual([undefined, new Date(at(2))]);
  });
});

it.each([
  { shift: 'first', latitude: undefined },
  { shift: 'second', latitude: 50 },
])('the standstill at the beginning of the $shift shift gets the first position', async ({ latitude }) => {
  setSlices(store, { auth: { vehicleLinkState: 'not_linked' } });
  await drive('Standstill', 0, { latitude });
  setSlices(store, { auth: { vehicleLinkState: 'linked' } });
  await choose(2, 1);
  await drive('Standstill', 2);
  const { rows } = await store.getState().activityReducer.db!.executeQuery('SELECT * FROM activities');
  expect(rows.length).toBe(1);
  expect(rows.item(0)).toMatchObject({ actionId: 2, latitude: 52, startTime: at(1) });
});

it.each(['Driving', 'Stopping'])(
  'the drive of a driver who takes over a vehicle is registered, whatever the last drive state was: %s',
  async (last) => {
    await drive('Driving', 1);
    await drive(last, 2);
    store.dispatch({ type: 'LOGOUT' });
    signInWithVehicle('driver|2');
    setSlices(store, { auth: { linkTime: at(3) }, activityReducer: { currentActivity: undefined } });
    reported = [];
    await DriverActivityModule.setVehicleLinked();
    await drive('Driving', 4);
    expect(reported).toEqual([['1', 4]]);
  },
);

describe('the question what the driver is doing', () => {
  it.each([
    { what: 'is asked when nothing will follow by itself', before: undefined, asked: 'start' },
    { what: 'is left out when earlier work may go on', before: 2, asked: 'stop' },
  ])('$what', async ({ before, asked }) => {
    if (before) await choose(before, 1);
    await drive('Driving', 10);
    expect(standstillReminder).toEqual(['stop']);
    await drive('Stopping', 20);
    expect(standstillReminder).toEqual(['stop', asked]);
  });

  it('is neither started nor stopped when the driver has chosen an activity during the drive', async () => {
    await drive('Driving', 10);
    await choose(LOADING, 15);
    await drive('Stopping', 20);
    expect(standstillReminder).toEqual(['stop']);
  });
});

describe('the first activity with a vehicle', () => {
  beforeEach(() => {
    vi.setSystemTime(at(0));
    setSlices(store, { questionPath: { loadingState: questionPathLoadingStates.actionsReady } });
  });

  it.each([
    { state: 'Stopping', actionId: '2', reminders: ['start'] },
    { state: 'Rolling', actionId: '1', reminders: [] },
  ])('follows from the drive state $state', async ({ state, actionId, reminders }) => {
    setSlices(store, { driveState: { state } });
    await DriverActivityModule.setVehicleLinked();
    await DriverActivityModule.setVehicleLinked();
    expect(reported).toEqual([[actionId, 0]]);
    expect(standstillReminder).toEqual(reminders);
  });

  it('waits for the instruction set', async () => {
    setSlices(store, { questionPath: { loadingState: questionPathLoadingStates.loading } });
    await DriverActivityModule.setVehicleLinked();
    expect(reported).toEqual([]);
  });
});
