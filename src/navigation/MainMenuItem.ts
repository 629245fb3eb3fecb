import type { PageId } from '../core/pages/PageIds';
import type { PageName } from '../core/pages/PageNames';
import { findPage, type Page } from '../core/pages/pageRegistry';

export interface MainMenuItem {
  id: PageId;
  /** Also the name of the item's tab. */
  label: PageName;
  /** Looked up at each reading; absent when this app does not have the page. */
  readonly component?: Page;
  icon: string;
  iconType: 'material-outlined' | 'icomoon' | 'fluent';
  /** Whether the item can carry a counter. */
  badge?: boolean;
}

/** A menu item whose page is the one that is registered under its label, or under `pageName`. */
export function menuItem(item: Omit<MainMenuItem, 'component'>, pageName = item.label): MainMenuItem {
  return Object.defineProperty({ ...item }, 'component', { get: () => findPage(pageName) });
}
