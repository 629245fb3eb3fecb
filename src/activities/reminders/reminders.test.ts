import { newAction } from 'questionpath/testing/newAction';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Activity } from '@/core/activity/Activity';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { settingActions } from '@/core/device/state/settingActions';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { receiveNotification } from '@/navigation/incoming/push/receiveNotification';
import { setAppState } from '@/platform/lifecycle/appState.node';
import { localNotifications, tapNotification } from '@/platform/notifications/localNotifications.node';
import { listenToNotifications } from '@/platform/notifications/notificationEvents';
import { sound } from '@/platform/sound/sound.node';
import { preferencesStore } from '@/platform/storage/preferencesStore';
import { IncompleteWorkflowPopupController as workflowReminder } from './IncompleteWorkflowPopupController';
import { WhatHappensPopupController as standstillReminder } from './WhatHappensPopupController';

type Config = typeof defaultConfig;

listenToNotifications(receiveNotification);

beforeEach(async () => {
  vi.useFakeTimers();
  store.dispatch(settingActions.setClearStorage());
  localNotifications.delivered = [];
  sound.starts = 0;
  for (const reminder of [standstillReminder, workflowReminder]) {
    await reminder.stop();
    reminder.reset(false, true);
  }
  setSlices(store, {
    auth: { vehicleLinkState: 'linked' },
    questionPath: { loadingState: questionPathLoadingStates.actionsReady },
    activityReducer: { currentActivity: new Activity(1, undefined, 2) },
  });
});
afterEach(() => {
  setAppState('active');
  vi.useRealTimers();
});

function runWorkflow(isBegun = true, englishName = 'Loading'): void {
  const workflow = newAction({ englishName });
  const { activities } = store.getState().questionPath;
  const feedbacks = isBegun ? ([{}] as never) : [];
  setSlices(store, { questionPath: { activities: { ...activities, currentAction: workflow, feedbacks } } });
}

function configure<Group extends keyof Config>(group: Group, options: Partial<Config[Group]>): void {
  setSlices(store, { config: { [group]: { ...(defaultConfig[group] as object), ...options } } });
}

/** Lets the time pass, and runs the timers that end meanwhile. */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const shown = () => {
  const { showWhatHappensPopup, showIncompleteWorkflowPopup } = store.getState().questionPath;
  return { standstill: showWhatHappensPopup, workflow: showIncompleteWorkflowPopup };
};

describe('the question at a standstill', () => {
  it('comes again and again, each time with its sound, until it is stopped', async () => {
    await standstillReminder.start();
    await pass(179);
    expect(shown().standstill).toBe(false);
    await pass(1);
    expect(shown().standstill).toBe(true);
    await pass(180);
    expect(sound.starts).toBe(2);

    await standstillReminder.stop();
    expect(shown().standstill).toBe(false);
    await pass(1000);
    expect(sound.starts).toBe(2);
  });

  it('comes a whole interval after the driver has answered', async () => {
    await standstillReminder.start();
    await pass(100);
    await standstillReminder.restart();
    await pass(179);
    expect(sound.starts).toBe(0);
    await pass(1);
    expect(sound.starts).toBe(1);
  });

  it.each([
    {
      what: 'no vehicle is linked',
      change: () => setSlices(store, { auth: { vehicleLinkState: 'not_linked' } }),
    },
    { what: 'the vehicle drives', change: () => setSlices(store, { driveState: { state: 'Driving' } }) },
    { what: 'a workflow is under way', change: runWorkflow },
    {
      what: 'no activity can be chosen',
      change: () => configure('atWork', { unplannedActivities: 'NotAvailable' }),
    },
    {
      what: 'it is switched off',
      change: () => configure('questionPath', { whatHappensRepeatIntervalInSec: 0 }),
    },
  ])('does not come when $what, before the start or later', async ({ change }) => {
    await standstillReminder.start();
    change();
    await pass(180);
    expect(shown().standstill).toBe(false);

    await standstillReminder.start();
    await pass(180);
    expect(sound.starts).toBe(0);
    await standstillReminder.setPopupAllowed(true);
    expect(vi.getTimerCount()).toBe(0);
  });

  it.each([
    {
      what: 'the instruction set is there',
      before: () => setSlices(store, { questionPath: { loadingState: questionPathLoadingStates.loading } }),
      after: () =>
        setSlices(store, { questionPath: { loadingState: questionPathLoadingStates.actionsReady } }),
    },
    {
      what: 'the driver stands still',
      before: () => setSlices(store, { activityReducer: { currentActivity: new Activity(1, undefined, 1) } }),
      after: () => setSlices(store, { activityReducer: { currentActivity: new Activity(1, undefined, 2) } }),
    },
  ])('waits until $what and reminders are allowed', async ({ before, after }) => {
    before();
    await standstillReminder.start();
    after();
    await standstillReminder.setPopupAllowed(true);
    await pass(180);
    expect(shown().standstill).toBe(true);
  });

  it('is held back while reminders are not allowed', async () => {
    await standstillReminder.start();
    await standstillReminder.setPopupAllowed(false);
    await pass(1000);
    expect(sound.starts).toBe(0);
    await standstillReminder.setPopupAllowed(true);
    await pass(180);
    expect(sound.starts).toBe(1);
    // A running reminder is held back when reminders are allowed once more.
    await standstillReminder.setPopupAllowed(true);
    await pass(1000);
    expect(sound.starts).toBe(1);
  });

  it.each(['active', 'background'] as const)(
    'is closed at a sign-out, so that the next driver does not see it, while the app is %s',
    async (appState) => {
      setAppState(appState);
      await standstillReminder.start();
      await pass(180);
      expect([shown().standstill, localNotifications.delivered.length]).toEqual(
        appState === 'active' ? [true, 0] : [false, 1],
      );
      await standstillReminder.setPopupAllowed(false);
      await standstillReminder.stop();
      expect([shown().standstill, localNotifications.delivered.length]).toEqual([false, 0]);
    },
  );

  it('has only one timer, even if several operations are called at once', async () => {
    const { start, restart, stop, pause } = standstillReminder;
    const calls = [start, restart, stop, start, pause, start, restart].map((call) =>
      call.call(standstillReminder),
    );
    await Promise.all(calls);
    expect(vi.getTimerCount()).toBe(1);
    void standstillReminder.stop();
    // The timer ends while `stop` is still running.
    vi.advanceTimersByTime(180_000);
    await pass(1000);
    expect(sound.starts).toBe(0);
  });

  it('continues in the next run of the app, and does not end another timer with the same id', async () => {
    const foreign = vi.fn();
    const id = Number(setTimeout(foreign, 1000));
    await preferencesStore.setData('WhatHappensPopupTimer_timerId', String(id), 'backgroundApi');
    await standstillReminder.restart();
    await pass(180);
    expect(foreign).toHaveBeenCalled();
    expect(shown().standstill).toBe(true);
  });
});

describe('a driver who has another app open', () => {
  beforeEach(() => setAppState('background'));

  it('gets the question as a notification, which replaces the last one', async () => {
    await standstillReminder.start();
    await pass(360);
    expect(shown().standstill).toBe(false);
    expect(localNotifications.delivered).toMatchObject([
      {
        id: '2',
        title: 'Activity unknown',
        userInfo: { id: 2, name: 'what-happens-popup' },
        notification: { actions: ['Go to activities', 'Cancel'], quietActions: ['Cancel'], playSound: true },
      },
    ]);
    expect([...localNotifications.channels.values()]).toMatchObject([{ name: 'Workflow notifications' }]);
  });

  it('gets a silent notification if the vehicle settings want that', async () => {
    await standstillReminder.start();
    await pass(180);
    configure('general', { popupBeepBehaviour: 'NoBeep' });
    await pass(180);
    const channelId = String(localNotifications.delivered[0]?.channelId);
    expect(localNotifications.channels.get(channelId)?.playSound).toBe(false);
  });

  it('finds no notification any more once he has chosen an activity', async () => {
    await standstillReminder.start();
    await pass(180);
    expect(localNotifications.delivered).toHaveLength(1);
    await standstillReminder.stop();
    expect(localNotifications.delivered).toEqual([]);
  });

  it('finds the dialog when he comes back, if the vehicle settings want that', async () => {
    configure('general', { popupWhenInBackground: 'Popup' });
    await standstillReminder.start();
    await pass(180);
    expect(shown().standstill).toBe(true);
    expect(localNotifications.delivered).toEqual([]);
  });

  it.each([
    { action: undefined, visiblePage: 'DriverActivitiesModule' },
    { action: 'Go to activities', visiblePage: 'DriverActivitiesModule' },
    { action: 'Cancel', visiblePage: undefined },
  ])('gets to $visiblePage by answering the notification with $action', async ({ action, visiblePage }) => {
    const { visiblePage: before } = store.getState().mainNavigation;
    await standstillReminder.start();
    await pass(180);
    void tapNotification(2, action);
    await pass(0);
    expect(store.getState().mainNavigation.visiblePage).toBe(visiblePage ?? before);
    expect(localNotifications.delivered).toHaveLength(visiblePage ? 1 : 0);
    await pass(180);
    expect(localNotifications.delivered).toHaveLength(1);
  });

  it.each([
    { driveState: 'Rolling', actions: ['Go to workflow', 'Cancel'], opensWorkflow: true },
    { driveState: 'Driving', actions: ['Got it!'], opensWorkflow: false },
  ])('is reminded of his open workflow: $driveState', async ({ driveState, actions, opensWorkflow }) => {
    setSlices(store, { driveState: { state: driveState } });
    runWorkflow();
    await workflowReminder.showImmediatePopup();
    const [delivered] = localNotifications.delivered;
    expect(delivered?.message).toMatch(/the workflow Loading is not finished/i);
    expect(delivered?.notification.actions).toEqual(actions);

    void tapNotification(3, actions[0]);
    await pass(0);
    expect(store.getState().questionPath.qpDetails.visible).toBe(opensWorkflow);
  });
});

describe('the reminder of an unfinished workflow', () => {
  it('comes again and again while the workflow is not finished', async () => {
    runWorkflow();
    await workflowReminder.start();
    await pass(360);
    expect(sound.starts).toBe(2);
    runWorkflow(false);
    await pass(180);
    expect(shown().workflow).toBe(false);
    expect(vi.getTimerCount()).toBe(0);
  });

  it('can be shown at once, and is not shown twice', async () => {
    await workflowReminder.showImmediatePopup();
    await workflowReminder.showImmediatePopup();
    expect(shown().workflow).toBe(true);
    expect(sound.starts).toBe(1);
    // No timer was running.
    await workflowReminder.stop();
    expect(shown().workflow).toBe(true);
  });

  it.each([
    { isStillBusy: true, popups: 1 },
    { isStillBusy: false, popups: 0 },
  ])('comes once allowed, if the workflow is still open: $isStillBusy', async ({ isStillBusy, popups }) => {
    runWorkflow();
    await workflowReminder.setPopupAllowed(false);
    await workflowReminder.start();
    runWorkflow(isStillBusy);
    await workflowReminder.setPopupAllowed(true);
    await pass(180);
    expect(sound.starts).toBe(popups);
  });
});
