import { act, cleanup, render } from '@testing-library/react';
import { setClockFormatReader } from 'component-kit/utils/clockFormat';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { driveStateActions } from '@/activities/state/driveStateActions';
import { configActions } from '@/core/configuration/state/configActions';
import { deviceActions } from '@/core/device/state/deviceActions';
import { settingActions } from '@/core/device/state/settingActions';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { planningActionThunks } from '@/planning/state/planningActionThunks';
import { enterTimeZone } from '@/platform/device/timeZone.node';
import { setKeyboardShown } from '@/platform/input/keyboard.node';
import {
  getDeliveredNotifications,
  showLocalNotification,
} from '@/platform/notifications/localNotifications';
import { keepPreferences } from '@/settings/preferenceRequests';
import { AppStateListenerForPermissions } from './AppStateListenerForPermissions';
import { KeyboardHelper } from './KeyboardHelper';
import { TimezoneCheckListener } from './TimezoneCheckListener';
import { useGenerationSetUp } from './useGenerationSetUp';

const loadLocations = vi.fn(async () => undefined);
const reconnectChat = vi.hoisted(() => vi.fn());
vi.mock('@/chat/service/messagingInstance', () => ({ messagingInstance: { reconnect: reconnectChat } }));
const syncPlanningData = vi.fn(async () => undefined);

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(driveStateActions, 'loadLocations').mockReturnValue(loadLocations);
  vi.spyOn(planningActionThunks, 'syncPlanningData').mockReturnValue(syncPlanningData);
  store.dispatch(settingActions.setClearStorage());
});
afterEach(cleanup);

function GenerationSetUp() {
  useGenerationSetUp();
  return null;
}

async function open(listener: ReactElement, selectedAppVersion: 'v1' | 'v2'): Promise<void> {
  setSlices(store, { auth: { selectedAppVersion, isPrivacyPolicy: true } });
  await act(async () => void render(<Provider store={store}>{listener}</Provider>));
}

/** The driver leaves the app or comes back to it. */
async function turnTo(state: 'hidden' | 'visible'): Promise<void> {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
  await act(async () => void document.dispatchEvent(new Event('visibilitychange')));
}

it('leaves a fleet driver the language in use until he has one of his own', async () => {
  const language = () => store.getState().language.language;
  onLanguageSelected({ key: 'de', label: 'German' });
  await open(<GenerationSetUp />, 'v2');
  expect(language()).toBe('de');
  await act(async () => void keepPreferences({ profile: { driverLanguage: 'fr' } }));
  expect(language()).toBe('fr');
});

it('clears notifications and reads the positions again when the driver comes back', async () => {
  await showLocalNotification({ id: 1, title: 'a', message: 'b' });
  store.dispatch(settingActions.stackScreenName(PageNames.Main));
  await open(<AppStateListenerForPermissions />, 'v1');
  await turnTo('hidden');
  expect(await getDeliveredNotifications()).toHaveLength(1);
  await turnTo('visible');
  expect(await getDeliveredNotifications()).toHaveLength(0);
  expect(loadLocations).toHaveBeenCalledOnce();
  expect(reconnectChat).not.toHaveBeenCalled();
});

it('connects and disconnects the chat of a fleet driver', async () => {
  await open(<AppStateListenerForPermissions />, 'v2');
  await turnTo('hidden');
  await turnTo('visible');
  expect(reconnectChat.mock.calls).toEqual([['background'], ['active']]);
});

it('draws times again once for each change between 12 and 24 hours, and for a new time zone', async () => {
  const timezone = () => store.getState().config.user.timezone;
  let is24Hours = true;
  setClockFormatReader(() => is24Hours);
  await open(<TimezoneCheckListener />, 'v1');
  expect(syncPlanningData).toHaveBeenCalledTimes(1);
  expect(timezone()).toBe('');
  is24Hours = false;
  await turnTo('visible');
  expect(timezone()).toBeUndefined();
  is24Hours = true;
  await turnTo('visible');
  expect(timezone()).toBe('');
  enterTimeZone();
  await turnTo('visible');
  expect(timezone()).toBeUndefined();
  await act(async () => void store.dispatch(configActions.setTimezone('Europe/Oslo')));
  is24Hours = false;
  await turnTo('visible');
  expect(timezone()).toBe('Europe/Oslo');
});

it('hides the tab bar behind the keyboard of a phone, but not where messages are written', async () => {
  const { changeCurrentPage, keyBoardVisible } = mainNavigationActions;
  const isTabBarVisible = () => store.getState().mainNavigation.isTabBarVisible;
  await open(<KeyboardHelper />, 'v1');
  setKeyboardShown(true);
  expect(isTabBarVisible()).toBe(false);
  setKeyboardShown(false);
  expect(isTabBarVisible()).toBe(true);

  store.dispatch(changeCurrentPage(PageNames.Messaging, PageIds.Messaging, true));
  setKeyboardShown(true);
  expect(isTabBarVisible()).toBe(true);
  store.dispatch(keyBoardVisible(true));
  setKeyboardShown(false);
  expect(isTabBarVisible()).toBe(true);

  store.dispatch(changeCurrentPage(PageNames.PlanningModule, PageIds.PlanningModule, true));
  store.dispatch(settingActions.setVisibleSettingScreen(PageNames.ProfileScreen));
  setKeyboardShown(true);
  expect(isTabBarVisible()).toBe(false);
  setKeyboardShown(false);
  store.dispatch(changeCurrentPage(PageNames.SettingsTab, PageIds.Settings, true));
  setKeyboardShown(true);
  expect(isTabBarVisible()).toBe(true);

  store.dispatch(settingActions.setVisibleSettingScreen(undefined));
  store.dispatch(deviceActions.setDeviceType('tablet'));
  setKeyboardShown(true);
  expect(isTabBarVisible()).toBe(true);
});
