import type { Page } from '@playwright/test';
import { setNetwork } from './network';

/** The driver closes the app and opens it again. By the time that he has the phone in his pocket all is saved. */
export async function reopenApp(page: Page): Promise<void> {
  await page.waitForTimeout(1500);
  await page.goto('about:blank');
  await page.goto('/');
}

/** The app is closed with network, and opened so many milliseconds later without. */
export async function reopenAppOfflineAfter(page: Page, pause: number): Promise<void> {
  await page.waitForTimeout(1500);
  // A page of the same origin, in which the app does not hear the network go.
  await page.route('**/closed', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto('/closed');
  await setNetwork(page, false);
  await page.addInitScript((later) => {
    const { now } = Date;
    Date.now = () => now() + later;
  }, pause);
  await page.goto('/');
}
