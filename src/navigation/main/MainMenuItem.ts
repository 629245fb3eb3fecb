import { type PageId, PageIds } from '@/core/pages/PageIds';
import type { PageName } from '@/core/pages/PageNames';
import { findPage, type Page } from '@/core/pages/pageRegistry';

/** Keys of the names of pages and their English texts. */
const names: { readonly [Id in PageId]?: readonly [key: string, english: string] } = {
  [PageIds.Home]: ['pagesNames.home', 'Home'],
  [PageIds.Modules]: ['pagesNames.modules', 'Modules'],
  [PageIds.DriverActivitiesModule]: ['pagesNames.activities', 'Activities'],
  [PageIds.DriverActivitiesOverview]: ['pagesNames.activities', 'Activities'],
  [PageIds.DriverActivityHistory]: ['pagesNames.activitiesHistory', 'Activities history'],
  [PageIds.DriverActivityMapview]: ['pagesNames.activitiesHistory', 'Activities history'],
  [PageIds.ServiceTimes]: ['pagesNames.servicetimes', 'ServiceTimes'],
  [PageIds.Messaging]: ['pagesNames.messaging', 'Messaging'],
  [PageIds.PlanningModule]: ['pagesNames.planning', 'Planning'],
  [PageIds.PlanningPage]: ['pagesNames.planning', 'Planning'],
  [PageIds.Settings]: ['pagesNames.setting', 'Settings'],
  [PageIds.QuestionPath]: ['pagesNames.questionPath', 'QuestionPath'],
  [PageIds.ActivityNavigator]: ['pagesNames.activities', 'Activities'],
  [PageIds.Conversations]: ['pagesNames.messaging', 'Messaging'],
  [PageIds.EcoReporting]: ['pagesNames.EcoReporting', 'EcoReporting'],
  [PageIds.Schedule]: ['pagesNames.schedule', 'Schedule'],
  // The key is spelled differently in the language tables as well.
  [PageIds.LegDetail]: ['pageNames.LegDetail', 'LegDetail'],
};

export interface MainMenuItem {
  id: PageId;
  /** Also the name of the item's tab. */
  label: PageName;
  icon: string;
  iconType: 'material-outlined' | 'icomoon' | 'fluent';
  /** Whether the item can carry a counter. */
  badge?: boolean;
}

/** An item that has a tab. */
export interface MenuTab extends MainMenuItem {
  readonly component: Page;
}

/** Adds the page that is registered under the label. It is looked up at each access. */
export function menuItem(item: MainMenuItem): MenuTab {
  return Object.defineProperty({ ...item }, 'component', { get: () => findPage(item.label) }) as MenuTab;
}

/** The name of a page in the driver's language; nothing for a page without one. */
export function getPageName(t: (key: string, english: string) => string, pageId: PageId): string | undefined {
  const name = names[pageId];
  return name && t(...name);
}
