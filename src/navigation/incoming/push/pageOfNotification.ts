import type { PageName } from '@/core/pages/PageNames';
import { store } from '@/core/store/store';

let opened: PageName | undefined;

/** The tap may have started the app: the main screen that comes later must not begin with its first page then. */
export function notePageOfNotification(): void {
  opened = store.getState().mainNavigation.visiblePage;
}

/** Tells it once. */
export function takePageOfNotification(): PageName | undefined {
  const page = opened;
  opened = undefined;
  return page;
}
