import type { Page } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';
import { changeServices } from './changeServices';

/** The driver's token runs out now, and so will each that comes after it. */
export async function expireTokens(page: Page, services: RunningServices): Promise<void> {
  await changeServices(services, 'tokens', { lifetime: 1 });
  const renewals = () =>
    services.switches.arrived.filter(({ url, answered }) => url === '/oauth/token' && answered);
  const before = renewals().length;
  // What the driver did last has to be saved.
  await page.waitForTimeout(1000);
  await page.reload();
  while (renewals().length === before) await page.waitForTimeout(100);
  await page.waitForTimeout(1000);
}
