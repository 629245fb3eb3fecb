import type { Page } from '@playwright/test';
import { comesToRest } from './watchApp';

/** To be called before the app is opened. */
export async function takeTheClock(page: Page): Promise<void> {
  await page.clock.install();
}

/** Waits for open requests first. Otherwise they would count as lost after the jump, and be sent again. */
export async function letTimePass(page: Page, milliseconds: number): Promise<void> {
  await comesToRest(page);
  await page.clock.fastForward(milliseconds);
}
