import type { Page } from '@playwright/test';
import { setNetwork } from './network';
import { comesToRest } from './watchApp';

/** When the driver has put the phone into his pocket, everything is saved. */
async function putAway(page: Page): Promise<void> {
  await comesToRest(page);
  // A slow device saves seldom, but at once when the app goes out of sight.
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

/** Leaves the browser on a page of the same origin, which reaches the app's stores while the app hears nothing. */
export async function stepOutOfApp(page: Page): Promise<void> {
  await putAway(page);
  await page.route('**/closed', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto('/closed');
}

/** The app is closed with network, and opened `pause` milliseconds later without one. */
export async function reopenAppOfflineAfter(page: Page, pause: number): Promise<void> {
  await stepOutOfApp(page);
  await setNetwork(page, false);
  await page.addInitScript((later) => {
    const { now } = Date;
    Date.now = () => now() + later;
  }, pause);
  await page.goto('/');
}
