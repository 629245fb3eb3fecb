import type { Page } from '@playwright/test';
import { setNetwork } from './network';
import { comesToRest } from './watchApp';

/** Waits until everything is saved, as after the driver has put the phone into his pocket. */
async function putAway(page: Page): Promise<void> {
  await comesToRest(page);
  // A slow device saves less often, but at once when the app is hidden.
  await page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await comesToRest(page);
}

export async function closeApp(page: Page): Promise<void> {
  await putAway(page);
  await page.goto('about:blank');
}

/** The driver closes the app and opens it again. */
export async function reopenApp(page: Page): Promise<void> {
  await closeApp(page);
  await page.goto('/');
}

/** Opens an empty page of the same origin. It can read the app's stores while the app is closed. */
export async function stepOutOfApp(page: Page): Promise<void> {
  await putAway(page);
  await page.route('**/closed', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto('/closed');
}

/** Closes the app, switches the network off, and opens the app after `pause` milliseconds. */
export async function reopenAppOfflineAfter(page: Page, pause: number): Promise<void> {
  await stepOutOfApp(page);
  await setNetwork(page, false);
  await page.addInitScript((later) => {
    const { now } = Date;
    Date.now = () => now() + later;
  }, pause);
  await page.goto('/');
}
