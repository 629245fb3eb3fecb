import { PageIds } from '@/core/pages/PageIds';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { keepLostPictures } from '@/platform/capture/lostPictures';
import { onceActive } from '@/platform/lifecycle/onceActive';
import { restartApp } from '@/platform/lifecycle/restart';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { notificationsTaken } from '../incoming/push/receiveNotification';

/** Milliseconds to wait for a tapped notification, whose content may have to be fetched. */
const longestWait = 2000;
const longestRestart = 5000;
const pass = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

const pageKey = 'pageAfterRestart';

/**
 * Restarts the app within its process, and keeps the page of a tapped notification, or the driver's last page. Resolves
 * only if the system does not restart it. The app then goes on without the restart, which is better than an empty
 * screen.
 */
export async function restartForScreens(): Promise<void> {
  // Photos and tapped notifications are reported only when the app is open.
  await onceActive();
  await Promise.race([notificationsTaken(), pass(longestWait)]);
  await tryStep('lost pictures', keepLostPictures);
  const { activeModule, visiblePage, visiblePageId } = store.getState().mainNavigation;
  // An open workflow is shown again without this.
  if (visiblePageId === activeModule && visiblePageId !== PageIds.QuestionPath) {
    const page = JSON.stringify([visiblePage, visiblePageId, true]);
    await tryStep('page after the restart', () => keyValueStore.setItem(pageKey, page));
  }
  restartApp();
  await pass(longestRestart);
}

/** Opens the page that `restartForScreens` has noted. */
export async function returnToPage(): Promise<void> {
  const page = await keyValueStore.getItem(pageKey);
  if (!page) return;
  await keyValueStore.removeItem(pageKey);
  store.dispatch(mainNavigationActions.changeCurrentPage(...(JSON.parse(page) as PageChange)));
}

type PageChange = Parameters<typeof mainNavigationActions.changeCurrentPage>;
