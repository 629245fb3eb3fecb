import type { PageName } from '@/core/pages/PageNames';
import { store } from '@/core/store/store';

let opened: PageName | undefined;

/**
 * To be called when a tap has opened a page. The tap may have started the app, and the main screen that comes later
 * must not begin with its first page then.
 */
export function notePageOfNotification(): void {
  opened = store.getState().mainNavigation.visiblePage;
}

/**
 * Gives the page that a tap has opened, or nothing. It gives it only once: the main screen after the next sign-in
 * begins with its first page.
 */
export function takePageOfNotification(): PageName | undefined {
  const page = opened;
  opened = undefined;
  return page;
}
