import type { BrowserContext, Page, Route } from '@playwright/test';

const key = 'no-network';
const addressOfServices = 'http://localhost:8787';
const hasNetwork = new WeakMap<Page, boolean>();

/** What the app in that browser asks of its services goes to those of the road, web sockets included. */
export async function leadToServices(context: BrowserContext, services: { url: string }): Promise<void> {
  await context.route(`${addressOfServices}/**`, (route) =>
    route.continue({ url: route.request().url().replace(addressOfServices, services.url) }),
  );
  // No route leads a web socket to another port.
  await context.addInitScript(
    ({ from, to, flag }) => {
      window.WebSocket = class extends WebSocket {
        constructor(address: string | URL, protocols?: string | string[]) {
          // Without network, to a path at which nobody takes a socket.
          super(String(address).replace(from, localStorage.getItem(flag) ? `${to}/nowhere` : to), protocols);
          window.addEventListener('offline', () => this.close(), { once: true });
        }
      };
    },
    { from: new URL(addressOfServices).host, to: new URL(services.url).host, flag: key },
  );
}

/**
 * Takes the network away from the app, or gives it back. The page itself can still be loaded, as an installed app
 * can always be opened.
 */
export async function setNetwork(page: Page, isThere: boolean): Promise<void> {
  const isKnown = hasNetwork.has(page);
  hasNetwork.set(page, isThere);
  if (!isKnown) {
    // It stays: a route that is taken away lets the requests that it holds go past the road's own services.
    await page.route(`${addressOfServices}/**`, (route) =>
      hasNetwork.get(page) ? route.fallback() : route.abort('internetdisconnected'),
    );
    await page.addInitScript((flag) => {
      Object.defineProperty(navigator, 'onLine', {
        get: () => !localStorage.getItem(flag),
        configurable: true,
      });
    }, key);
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

/**
 * The network goes while the next request to that path is on its way, which never arrives, or is the last that
 * `isAnswered`. `act` causes it.
 */
export async function loseNetworkAt(
  page: Page,
  path: string,
  act: () => Promise<unknown>,
  { isAnswered = false } = {},
): Promise<void> {
  const { promise: caught, resolve } = Promise.withResolvers<Route>();
  const isMeant = ({ href }: URL) => href.startsWith(addressOfServices + path);
  await page.route(isMeant, resolve);
  await act();
  const request = await caught;
  await setNetwork(page, false);
  await (isAnswered ? request.fallback() : request.abort('internetdisconnected'));
  await page.unroute(isMeant);
}
