import { expect, it } from 'vitest';
import { type PageId, PageIds } from '@/core/pages/PageIds';
import { store } from '@/core/store/store';
import { type BadgeCounters, getBadgeContent, getVisibleItems } from './MainBar';
import type { MainMenuItem } from './MainMenuItem';
import { getPageName } from './MainMenuItem';
import { getMainMenuWithActiveModules, mainMenuForVeldor, settingsIcon } from './mainMenu';

const labels = (items: readonly MainMenuItem[]) => items.map(({ label }) => label);

it('has the entries that the settings of the vehicle switch on', () => {
  const { atWork } = store.getState().config;
  expect(labels(getMainMenuWithActiveModules(atWork))).toEqual(['DriverActivitiesModule', 'PlanningModule']);
  const others = { ...atWork, planning: 'NotAvailable', textMessaging: 'Available' } as const;
  const withServiceTimes = { ...others, serviceTimes: 'AvailableWithPopup' } as const;
  expect(labels(getMainMenuWithActiveModules(withServiceTimes))).toEqual([
    'DriverActivitiesModule',
    'Messaging',
  ]);
  expect(getMainMenuWithActiveModules({})).toEqual([]);
});

it.each([
  ['phone', 'small', 'PORTRAIT', 5],
  ['phone', 'large', 'LANDSCAPE-LEFT', 5],
  ['tablet', 'medium', '', 7],
  ['tablet', 'large', 'LANDSCAPE-RIGHT', 9],
  [undefined, 'medium', 'PORTRAIT', 0],
] as const)(
  'fits the menu and the settings on the bar of a %s (%s, %s)',
  (type, size, orientation, count) => {
    const menu = [...mainMenuForVeldor, ...mainMenuForVeldor];
    expect(getVisibleItems(type, size, orientation, menu)).toEqual([...menu.slice(0, count), settingsIcon]);
  },
);

it('puts home before the menu and the modules behind it where there is a home page', () => {
  const menu = mainMenuForVeldor.slice(0, 3);
  const bar = getVisibleItems('phone', 'medium', 'PORTRAIT', menu, true);
  expect(labels(bar)).toEqual(['Home', ...labels(menu), 'Modules']);
});

it.each<[string, PageId, BadgeCounters, string | undefined]>([
  ['new messages', PageIds.Messaging, { newMessages: 7 }, '7'],
  ['no messages', PageIds.Messaging, { newMessages: 0 }, undefined],
  ['changed planning', PageIds.PlanningModule, { isPlanningChanged: true }, '5'],
  ['planning on view', PageIds.PlanningModule, { isPlanningChanged: true, visiblePageId: 14 }, undefined],
  ['planning as it was', PageIds.PlanningModule, {}, undefined],
  ['unread conversations', PageIds.Conversations, { newConversations: 3 }, '3'],
  ['an incomplete state', PageIds.Messaging, { newMessages: 7, planningItemsCounter: undefined }, undefined],
  ['a schedule', PageIds.Schedule, { newMessages: 7, isPlanningChanged: true }, undefined],
])('the badge shows the counter: %s', (_name, pageId, counters, badge) => {
  const planningItemsCounter = { trips: 2, places: 3 };
  expect(getBadgeContent(pageId, { planningItemsCounter, ...counters })).toBe(badge);
});

it('names pages in the language of the driver', () => {
  const t = (key: string, english: string) => `${key}: ${english}`;
  expect(getPageName(t, PageIds.DriverActivityMapview)).toBe(
    'pagesNames.activitiesHistory: Activities history',
  );
  expect(getPageName(t, PageIds.LinkVehicle)).toBeUndefined();
});
