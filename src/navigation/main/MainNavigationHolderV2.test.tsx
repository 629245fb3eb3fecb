import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { configActions } from '@/core/configuration/state/configActions';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { deviceActions } from '@/core/device/state/deviceActions';
import { settingActions } from '@/core/device/state/settingActions';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { press } from '@/core/screens/testing/press';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { ProfileActions } from '@/signin/state/profileActions';
import { openMainScreen, pagesOnView, provideNamedPages } from '../testing/mainScreens';
import { MainNavigationHolderV2 } from './MainNavigationHolderV2';

provideNamedPages();

beforeEach(() => {
  store.dispatch({ type: auth0ActionTypes.logout });
  store.dispatch(deviceActions.setDeviceType('phone'));
  store.dispatch(configActions.setServiceTimesAvailability('AvailableWithPopup'));
  setSlices(store, { auth: { loggedInState: 'log_in_success', selectedAppVersion: 'v2' } });
});
afterEach(cleanup);

const open = () => openMainScreen(PageNames.DriverActivitiesModule, MainNavigationHolderV2);
const dispatch = (action: Parameters<typeof store.dispatch>[0]) =>
  act(async () => void store.dispatch(action));
const bar = () => screen.getAllByRole('tab').map((tab) => tab.getAttribute('aria-label'));
const selected = () => screen.getByRole('tab', { selected: true }).getAttribute('aria-label');

it('begins with the first module of the driver', async () => {
  await open();
  expect(bar()).toEqual(['Activities', 'Messaging', 'ServiceTimes', 'Settings']);
  expect([pagesOnView(), selected()]).toEqual([['ActivityNavigator'], 'Activities']);
  await press('bottomNavigationConversations');
  expect([pagesOnView(), selected()]).toEqual([['Conversations'], 'Messaging']);
});

it('marks the page that the driver goes back to', async () => {
  await open();
  await press('bottomNavigationConversations');
  await press('back from Conversations');
  expect([pagesOnView(), selected()]).toEqual([['ActivityNavigator'], 'Activities']);
  await press('bottomNavigationConversations');
  expect([pagesOnView(), selected()]).toEqual([['Conversations'], 'Messaging']);
});

it.each([
  ['ActivityNavigator', 'Activities'],
  ['Conversations', 'Messaging'],
  ['ServiceTimes', 'ServiceTimes'],
  ['Settings', 'Settings'],
  ['QuestionPath', undefined],
] as const)('shows %s again when its screens were closed in between', async (page, entry) => {
  await open();
  await dispatch(mainNavigationActions.changeCurrentPage(page, PageIds[page], true));
  cleanup();
  await open();
  expect(pagesOnView()).toEqual([page]);
  if (entry) expect(selected()).toBe(entry);
});

it('leaves a module that the driver may no longer use', async () => {
  await open();
  await press('bottomNavigationServiceTimes');
  expect(pagesOnView()).toEqual(['ServiceTimes']);
  await dispatch(configActions.setServiceTimesAvailability('NotAvailable'));
  expect(bar()).toEqual(['Activities', 'Messaging', 'Settings']);
  expect([pagesOnView(), selected()]).toEqual([['ActivityNavigator'], 'Activities']);
});

it.each([
  ['a module', PageNames.Conversations, PageIds.Conversations, 'Conversations'],
  ['a workflow', PageNames.QuestionPath, PageIds.QuestionPath, 'ActivityNavigator'],
])('leads to the last page from %s when the next one is not in the menu', async (_, name, id, next) => {
  const { changeCurrentPage } = mainNavigationActions;
  await open();
  await dispatch(changeCurrentPage(name, id, true));
  await dispatch(changeCurrentPage(PageNames.Home, PageIds.Home, true));
  expect(pagesOnView()).toEqual([next]);
  expect(store.getState().mainNavigation.visiblePage).toBe(next);
});

it('counts unread conversations on the bar and hides it during a workflow', async () => {
  setSlices(store, { conversations: { unreadConversations: 3 } });
  await open();
  expect(screen.getByTestId('bottomNavigationConversations').textContent).toBe('3');
  const { changeCurrentPage } = mainNavigationActions;
  await dispatch(changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true));
  expect(pagesOnView()).toEqual(['QuestionPath']);
  expect(screen.queryByRole('tablist')).toBeNull();
});

it('covers the screen with the choice of a vehicle while the driver changes vehicles', async () => {
  await open();
  await dispatch(settingActions.setSwitchPage('VEHICLE'));
  await dispatch(settingActions.switchCompanyOrVehicle(true));
  expect(screen.getByRole('dialog').textContent).toContain('page');
  await dispatch(settingActions.skipVehicle(true));
  expect(screen.queryByRole('dialog')).toBeNull();
});

it('has its bar when the app was ended while the driver looked at an activity', async () => {
  setSlices(store, { activities: { isActivityDetailsOpen: true } });
  await open();
  expect(selected()).toBe('Activities');
});

it('closes the profile card at a touch on the background, not at one on a control', async () => {
  await open();
  const touch = (name: string) => fireEvent.mouseDown(screen.getByTestId(name), { button: 0, buttons: 1 });
  await dispatch(ProfileActions.setSignOutCardViewState(true));
  touch('bottomNavigationConversations');
  expect(store.getState().profile.showProfileCard).toBe(true);
  touch('mainScreen');
  expect(store.getState().profile.showProfileCard).toBe(false);
});

it.each([
  ['usr-1', 'file://own.png'],
  ['usr-3', undefined],
])('shows the picture that the driver %s has chosen on this device', async (userId, uri) => {
  const pictures = [
    { userId: 'usr-2', uri: 'file://other.png' },
    { userId: 'usr-1', uri: 'file://own.png' },
  ];
  store.dispatch(settingActions.updateProfilePicture('file://old.png', pictures));
  setSlices(store, { auth: { user: { [userTokenClaims.quillon]: userId } } });
  await open();
  expect(store.getState().setting).toMatchObject({ usersImageList: pictures });
  expect(store.getState().setting.profilePicture).toBe(uri);
});
