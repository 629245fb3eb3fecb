import type { Page } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';
import { comesToRest } from './watchApp';

/** Seconds that each token holds from when it comes: longer than any road. */
const lifetime = 3600;

/**
 * Call it before the sign-in. Gives a function that lets the driver's token run out, at once and as often as needed.
 */
export function shortenTokens(page: Page, { drivers }: RunningServices): () => Promise<void> {
  drivers.tokenLifetime = lifetime;
  return async () => {
    await comesToRest(page);
    await page.evaluate((later) => {
      const { now } = Date;
      Date.now = () => now() + later;
    }, lifetime * 1000);
  };
}
