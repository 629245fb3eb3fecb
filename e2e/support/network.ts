import type { Page } from '@playwright/test';

const key = 'no-network';

/**
 * Takes the network away from the app, or gives it back. The page itself can still be loaded, as an installed app
 * can always be opened.
 */
export async function setNetwork(page: Page, isThere: boolean): Promise<void> {
  const services = 'http://localhost:8787/**';
  if (!isThere) {
    await page.route(services, (route) => route.abort('internetdisconnected'));
    await page.addInitScript((flag) => {
      Object.defineProperty(navigator, 'onLine', {
        get: () => !localStorage.getItem(flag),
        configurable: true,
      });
    }, key);
  } else {
    await page.unroute(services);
  }
  await page.evaluate(
    ([flag, isOnline]) => {
      if (isOnline) localStorage.removeItem(flag);
      else localStorage.setItem(flag, 'true');
      Object.defineProperty(navigator, 'onLine', { get: () => isOnline, configurable: true });
      window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
    },
    [key, isThere] as const,
  );
}
