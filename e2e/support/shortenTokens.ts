import type { Page } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';
import { comesToRest } from './watchApp';

/** Seconds for which each token is valid: longer than any road. */
const lifetime = 3600;

/** To be called before the sign-in. Returns a function that makes the driver's current token expire. */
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
