import type { Page } from '@playwright/test';
import { comesToRest } from './watchApp';

/** Call it before the app is opened. */
export async function takeTheClock(page: Page): Promise<void> {
  await page.clock.install();
}

/** Not while a request is under way: it would have waited all that time, count as lost and go out again. */
export async function letTimePass(page: Page, milliseconds: number): Promise<void> {
  await comesToRest(page);
  await page.clock.fastForward(milliseconds);
}
