import { PageIds } from '@/core/pages/PageIds';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { keepLostPictures } from '@/platform/capture/lostPictures';
import { onceActive } from '@/platform/lifecycle/onceActive';
import { restartApp } from '@/platform/lifecycle/restart';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { notificationsTaken } from '../incoming/push/receiveNotification';

/** Milliseconds. The content of a tapped notification may have to be fetched. */
const longestWait = 2000;
const longestRestart = 5000;
const pass = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

const pageKey = 'pageAfterRestart';

/**
 * Begins the app anew in its process, and takes along what has brought the driver here, or where he was. Resolves only
 * if the system does not do it: a silent voice is better than an empty screen.
 */
export async function restartForScreens(): Promise<void> {
  // Photos that the driver has taken, and notifications that he has tapped, are known only when the app is open.
  await onceActive();
  await Promise.race([notificationsTaken(), pass(longestWait)]);
  await tryStep('lost pictures', keepLostPictures);
  const { activeModule, visiblePage, visiblePageId } = store.getState().mainNavigation;
  // Open questions find their own way back.
  if (visiblePageId === activeModule && visiblePageId !== PageIds.QuestionPath) {
    const page = JSON.stringify([visiblePage, visiblePageId, true]);
    await tryStep('page after the restart', () => keyValueStore.setItem(pageKey, page));
  }
  restartApp();
  await pass(longestRestart);
}

/** After `restartForScreens` the driver is where he was. */
export async function returnToPage(): Promise<void> {
  const page = await keyValueStore.getItem(pageKey);
  if (!page) return;
  await keyValueStore.removeItem(pageKey);
  store.dispatch(mainNavigationActions.changeCurrentPage(...(JSON.parse(page) as PageChange)));
}

type PageChange = Parameters<typeof mainNavigationActions.changeCurrentPage>;
