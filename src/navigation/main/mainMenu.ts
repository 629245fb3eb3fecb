import { veldorMenuEntries } from '@/core/configuration/features/defaultVeldorFeaturesConfig';
import type { Config } from '@/core/configuration/state/ConfigState';
import { type PageId, PageIds } from '@/core/pages/PageIds';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import type { Page } from '@/core/pages/pageRegistry';
import { DriverActivitiesNavigator } from './DriverActivitiesNavigator';
import { type MainMenuItem, type MenuTab, menuItem } from './MainMenuItem';

/** Menu labels of the older platform, with the options of `atWork` that switch them on. */
export const PageNamesMappedToConfig: Readonly<Record<string, string>> = {
  DriverActivitiesModule: 'unplannedActivities',
  PlanningModule: 'planning',
  Messaging: 'textMessaging',
  Settings: 'settings',
  QuestionPath: 'questionPath',
  ActivityNavigator: 'activities',
  Conversations: 'messaging',
  ScheduleTab: 'ScheduleTripOverviewPage',
};

/** The entries for drivers of the older platform, in the order of the bottom bar. */
const mainMenu: readonly MenuTab[] = [
  {
    id: PageIds.DriverActivitiesModule,
    label: PageNames.DriverActivitiesModule,
    // Named here, since the page registered under this label is the main screen of the fleet platform.
    component: DriverActivitiesNavigator,
    icon: 'watch-later',
    iconType: 'material-outlined',
  },
  menuItem({
    id: PageIds.ServiceTimes,
    label: PageNames.ServiceTimes,
    icon: 'service-times',
    iconType: 'icomoon',
  }),
  menuItem({
    id: PageIds.PlanningModule,
    label: PageNames.PlanningModule,
    icon: 'event-note',
    iconType: 'material-outlined',
    badge: true,
  }),
  menuItem({
    id: PageIds.Messaging,
    label: PageNames.Messaging,
    icon: 'message',
    iconType: 'material-outlined',
    badge: true,
  }),
];

export default mainMenu;

/** The entries for drivers of the fleet platform; which of them a driver has is in the configuration. */
export const mainMenuForVeldor: readonly MenuTab[] = veldorMenuEntries.map(({ id, ...entry }) =>
  menuItem({ ...entry, id: id as PageId }),
);

/** The page of each of their tabs. */
export const pageIdsMappedWithComponents: { readonly [Id in PageId]?: Page } = Object.defineProperties(
  {},
  Object.fromEntries(
    mainMenuForVeldor.map((tab) => [tab.id, { enumerable: true, get: () => tab.component }]),
  ),
);

export const homeIcon = menuItem({
  id: PageIds.Home,
  label: PageNames.Home,
  icon: 'home',
  iconType: 'material-outlined',
});

export const modulesIcon: MainMenuItem = {
  id: PageIds.Modules,
  label: PageNames.Modules,
  icon: 'modules',
  iconType: 'icomoon',
};

export const QPScreen = menuItem({
  id: PageIds.QuestionPath,
  label: PageNames.QuestionPath,
  icon: 'notifications',
  iconType: 'material-outlined',
  badge: true,
});

export const settingsIcon = menuItem({
  id: PageIds.Settings,
  label: PageNames.SettingsTab,
  icon: 'settings',
  iconType: 'material-outlined',
});

const menuPages = [...mainMenu, ...mainMenuForVeldor, homeIcon, modulesIcon, settingsIcon];

/** Whether the page is in one of the menus, but not in this driver's. */
export function isMissingFromMenu(page: PageName, items: readonly MainMenuItem[]): boolean {
  return menuPages.some(({ label }) => label === page) && !items.some(({ label }) => label === page);
}

/** The entries that the settings of the linked vehicle switch on. */
export function getMainMenuWithActiveModules(atWork: Partial<Config['atWork']>): MenuTab[] {
  const options: Readonly<Record<string, unknown>> = atWork;
  return mainMenu.filter(({ label }) => {
    const option = options[PageNamesMappedToConfig[label] ?? ''];
    return Boolean(option) && option !== 'NotAvailable';
  });
}
