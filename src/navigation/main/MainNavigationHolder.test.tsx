import { act, cleanup, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { TrackingModule } from '@/activities/drivestate/TrackingModule';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { configActions } from '@/core/configuration/state/configActions';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { deviceActions } from '@/core/device/state/deviceActions';
import { logger } from '@/core/logging/logger';
import { noteForcedSignOut } from '@/core/notifications/forcedSignOut';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { findPage, type Page, providePages } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { press } from '@/core/screens/testing/press';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { messagingActions } from '@/messaging/state/messagingActions';
import { setAppState } from '@/platform/lifecycle/appState.node';
import { gps, setGpsState } from '@/platform/location/gpsState.node';
import { localNotifications, showLocalNotification } from '@/platform/notifications/localNotifications.node';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import { stopSound } from '@/platform/sound/sound';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { beginLogout } from '@/signin/signout/beginLogout';
import { logout } from '@/signin/signout/logout';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { ProfileActions } from '@/signin/state/profileActions';
import { openMainScreen, pagesOnView, provideNamedPages } from '../testing/mainScreens';
import { MainNavigationHolder } from './MainNavigationHolder';

vi.mock('@/signin/signout/sendWaitingMessages', () => ({ sendWaitingMessages: async () => {} }));
vi.mock('@/signin/signout/logout', () => ({ logout: vi.fn() }));
vi.mock('@/signin/signout/beginLogout', () => ({ beginLogout: vi.fn() }));
vi.mock('@/platform/sound/sound', () => ({ stopSound: vi.fn() }));

provideNamedPages();

const { questionPath } = store.getState();

beforeEach(() => {
  vi.mocked(logout).mockReturnValue(async () => undefined);
  vi.mocked(beginLogout).mockReturnValue(async () => undefined);
  store.dispatch({ type: auth0ActionTypes.logout });
  store.dispatch(deviceActions.setDeviceType('phone'));
  setSlices(store, {
    auth: {
      loggedInState: 'log_in_success',
      selectedAppVersion: 'v1',
      vehicleLinkState: 'linked',
      sessionId: 's-9',
    },
    questionPath: { ...questionPath, loadingState: questionPathLoadingStates.actionsReady },
  });
});
afterEach(cleanup);

const open = () => openMainScreen(PageNames.Main, MainNavigationHolder);
const dispatch = (action: Parameters<typeof store.dispatch>[0]) =>
  act(async () => void store.dispatch(action));
const { changeCurrentPage } = mainNavigationActions;
const showQuestions = () => dispatch(changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true));
const visiblePage = () => store.getState().mainNavigation.visiblePage;

it('the bar changes the page, and marks the page to which another one leads the driver', async () => {
  await open();
  expect(screen.getAllByRole('tab').map((tab) => tab.getAttribute('aria-label'))).toEqual([
    'Activities',
    'Planning',
    'Settings',
  ]);
  await press('bottomNavigationSettings');
  expect(pagesOnView()).toEqual(['Settings']);
  await press('Settings to planning');
  expect(pagesOnView()).toEqual(['PlanningModule']);
  expect(screen.getByRole('tab', { selected: true }).getAttribute('aria-label')).toBe('Planning');
});

it('an error while drawing a page affects only that page, which the driver can load again', async () => {
  const Planning = findPage(PageNames.PlanningModule);
  let isBroken = true;
  // biome-ignore lint/correctness/noComponentHookFactories: made once, for this test
  const Fragile: Page = (props) => {
    if (isBroken) throw new Error('No trip');
    return <Planning {...props} />;
  };
  providePages({ [PageNames.PlanningModule]: () => Fragile });
  onTestFinished(() => provideNamedPages());
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const logged = vi.spyOn(logger, 'error');

  await open();
  await press('bottomNavigationSettings');
  expect(pagesOnView()).toEqual(['Settings']);
  expect(logged.mock.calls.flat()).toContain('Error: No trip');

  await press('Settings to planning');
  isBroken = false;
  await act(async () => screen.getByText('Reload').click());
  expect(pagesOnView()).toEqual(['PlanningModule']);
});

it('a workflow has the whole screen, without the bar, until another page opens', async () => {
  await open();
  await showQuestions();
  expect(pagesOnView()).toEqual(['QuestionPath']);
  expect(screen.queryByRole('tablist')).toBeNull();
  await dispatch(changeCurrentPage(PageNames.PlanningModule, PageIds.PlanningModule, true));
  expect(pagesOnView()).toEqual(['PlanningModule']);
  expect(visiblePage()).toBe('PlanningModule');
  expect(screen.queryByText('page QuestionPath')).toBeNull();
});

it('leads from the questions back to the activities when the next page has no tab', async () => {
  await open();
  await showQuestions();
  await dispatch(changeCurrentPage(PageNames.Home, PageIds.Home, true));
  expect(screen.getByRole('tab', { selected: true }).getAttribute('aria-label')).toBe('Activities');
  expect(visiblePage()).toBe('DriverActivitiesModule');
});

it('keeps the driver on the questions that begin and end the shift', async () => {
  await open();
  await showQuestions();
  const registrations = {
    ...store.getState().questionPath.registrations,
    currentAction: { fixedActionId: FixedActionId.EndDriver } as never,
  };
  setSlices(store, { questionPath: { registrations } });
  await press('QuestionPath to planning');
  expect(visiblePage()).toBe('QuestionPath');
});

it('shows the questions at the beginning of the shift even if the vehicle has no page of activities', async () => {
  const { config } = store.getState();
  onTestFinished(() => setSlices(store, { config }));
  await open();
  const begun = { fixedActionId: FixedActionId.StartNewDriver } as never;
  const { registrations } = store.getState().questionPath;
  const { qpReady } = questionPathLoadingStates;
  setSlices(store, {
    questionPath: { registrations: { ...registrations, currentAction: begun, loadingState: qpReady } },
  });
  const atWork = { ...config.atWork, unplannedActivities: 'NotAvailable' } as const;
  await act(async () => setSlices(store, { config: { atWork } }));
  expect(pagesOnView()).toEqual(['QuestionPath']);

  setSlices(store, { questionPath: { registrations } });
  await dispatch(changeCurrentPage(PageNames.DriverActivitiesModule, PageIds.DriverActivitiesModule, true));
  expect(pagesOnView()).toEqual(['PlanningModule']);
});

it('stays on the page when the vehicle does not have the next one', async () => {
  await open();
  await press('bottomNavigationPlanningModule');
  await dispatch(changeCurrentPage(PageNames.Messaging, PageIds.Messaging, true));
  expect(pagesOnView()).toEqual(['PlanningModule']);
  expect(visiblePage()).toBe('PlanningModule');
});

it('shows the number of planned items on the bar after a change of the planning', async () => {
  const { planning } = store.getState();
  onTestFinished(() => setSlices(store, { planning }));
  const news = { isPlanningChanged: true, planningCounter: { trips: 1, places: 2 } };
  setSlices(store, { planning: { ...planning, ...news } });
  await open();
  await press('bottomNavigationSettings');
  expect(screen.getByTestId('bottomNavigationPlanningModule').textContent).toContain('3');
});

it('closes the profile card at the next page', async () => {
  await open();
  await dispatch(ProfileActions.setSignOutCardViewState(true));
  await press('bottomNavigationSettings');
  expect(store.getState().profile.showProfileCard).toBe(false);
});

it('shows the activity page that the store names, without leading the driver there from another tab', async () => {
  const showActivityPage = (name: string) =>
    dispatch({ type: 'SET_VISIBLE_PAGE_ID', payload: { pageId: 0, pageName: name } });
  await open();
  // An instruction set without actions leaves only the history.
  expect(pagesOnView()).toEqual(['DriverActivityHistory']);
  await showActivityPage(PageNames.DriverActivitiesOverview);
  expect(pagesOnView()).toEqual(['DriverActivitiesOverview']);
  await press('bottomNavigationSettings');
  await showActivityPage(PageNames.DriverActivityHistory);
  expect(pagesOnView()).toEqual(['Settings']);
  await press('bottomNavigationDriverActivitiesModule');
  expect(pagesOnView()).toEqual(['DriverActivityHistory']);
});

it('shows a notice when text messages are switched off for the vehicle, until the driver closes it', async () => {
  const offer = (textMessaging: 'Available' | 'NotAvailable') =>
    dispatch(configActions.setPartialConfig({ atWork: { textMessaging } }));
  const notice = () => screen.queryByText('Text Messaging Disabled');
  await offer('Available');
  await open();
  expect(notice()).toBeNull();
  await offer('NotAvailable');
  expect(notice()).not.toBeNull();
  await press('snackbarCloseButton');
  await vi.waitFor(() => expect(notice()).toBeNull());
});

it('tracks positions as long as a vehicle is linked', async () => {
  const calls: string[] = [];
  vi.spyOn(TrackingModule, 'startTracking').mockImplementation(() => void calls.push('start'));
  vi.spyOn(TrackingModule, 'stopTracking').mockImplementation(() => void calls.push('stop'));
  await open();
  expect(calls).toEqual(['start']);
  setSlices(store, { auth: { vehicleLinkState: 'not_linked' } });
  cleanup();
  expect(calls.at(-1)).toBe('stop');
});

it('tells the driver when his device cannot find positions', async () => {
  gps.canFindPositions = false;
  await open();
  await vi.waitFor(() => expect(shownDialogs.at(-1)?.message).toContain('no Google services'));
  gps.canFindPositions = true;
});

it('signs out a driver who leaves location switched off', async () => {
  await open();
  const { checks } = gps;
  setGpsState(true);
  expect(gps.checks).toBe(checks + 1);
  expect(logout).not.toHaveBeenCalled();
  const { promise: end, resolve: letEnd } = Promise.withResolvers<void>();
  vi.mocked(logout).mockReturnValue(() => end);
  // Two pages have asked, and the driver's answer brings the app back to the front.
  setGpsState(false);
  setGpsState(false);
  await act(async () => setAppState('active'));
  await vi.waitFor(() => expect(logout).toHaveBeenCalled());
  await act(async () => letEnd());
  expect([vi.mocked(logout).mock.calls.length, gps.checks]).toEqual([1, checks + 1]);
});

it('signs out a driver whose vehicle was taken while the app was in the background', async () => {
  await open();
  const friday = new Date('2026-01-02T17:00:00Z');
  vi.spyOn(Date, 'now').mockReturnValue(Number(friday));
  for (const _again of [1, 2]) await noteForcedSignOut();
  vi.mocked(Date.now).mockRestore();
  await act(async () => setAppState('active'));
  await vi.waitFor(() => expect(beginLogout).toHaveBeenCalledWith({ SessionId: 's-9', Date: friday }));
  // A loader covers the screen, so that the driver enters nothing for a vehicle that another one has.
  expect(screen.queryByRole('progressbar')).not.toBeNull();
  await act(async () => store.dispatch(messagingActions.updateNotificationLoader({})));
  expect(screen.queryByRole('progressbar')).toBeNull();
  await keyValueStore.setItem('forceLogout', 'false');
});

it('clears notifications that the driver now sees in the app, and their sound', async () => {
  await open();
  await showLocalNotification({ id: 1, title: 'Fuel', message: '' });
  await act(async () => setAppState('active'));
  expect(localNotifications.delivered).toHaveLength(1);
  await showLocalNotification({ id: 2, title: 'New Message', message: '' });
  await act(async () => setAppState('active'));
  await vi.waitFor(() => expect(localNotifications.delivered).toEqual([]));
  expect(stopSound).toHaveBeenCalledTimes(1);
});

it('keeps the notification of a message that arrives while the driver has left the app', async () => {
  setAppState('background');
  await showLocalNotification({ id: 1, title: 'New Message', message: '' });
  await open();
  expect(localNotifications.delivered).toHaveLength(1);
  await act(async () => {
    setAppState('active');
    await Promise.resolve();
    setAppState('background');
    await showLocalNotification({ id: 2, title: 'New Message', message: '' });
  });
  expect(localNotifications.delivered).toMatchObject([{ id: '2' }]);
});
