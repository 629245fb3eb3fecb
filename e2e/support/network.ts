import type { BrowserContext, Page, Route } from '@playwright/test';

/**
 * Whether there is a network. With "silent" the phone still has a signal, but its requests are neither answered nor
 * refused: a dead spot that it has not noticed yet. Only earlier requests are still answered.
 */
export type Network = boolean | 'silent';

const key = 'no-network';
const silentKey = 'silent-network';
const addressOfServices = 'http://localhost:8787';
const networks = new WeakMap<Page, Network>();
/** Requests that the app has sent into a silent network. */
const swallowed = new WeakMap<Page, Route[]>();

/** Redirects the app's requests to the services of the road, including web sockets. */
export async function leadToServices(context: BrowserContext, services: { url: string }): Promise<void> {
  await context.route(`${addressOfServices}/**`, (route) =>
    route.continue({ url: route.request().url().replace(addressOfServices, services.url) }),
  );
  // `route` cannot redirect a web socket to another port.
  await context.addInitScript(
    ({ from, to, flag, silentFlag }) => {
      const onTheWay: (() => void)[] = [];
      const isSilent = () => localStorage.getItem(silentFlag) !== null;
      window.addEventListener('networkspeaks', () => {
        for (const arrive of onTheWay.splice(0)) arrive();
      });
      window.WebSocket = class extends WebSocket {
        constructor(address: string | URL, protocols?: string | string[]) {
          // Without a network, the socket is opened at a path that nobody handles.
          super(String(address).replace(from, localStorage.getItem(flag) ? `${to}/nowhere` : to), protocols);
          window.addEventListener('offline', () => this.close(), { once: true });
          for (const type of ['open', 'message', 'error', 'close']) {
            this.addEventListener(type, (event) => {
              if (!isSilent()) return;
              event.stopImmediatePropagation();
              const copy = Reflect.construct(event.constructor, [type, event]) as Event;
              onTheWay.push(() => this.dispatchEvent(copy));
            });
          }
        }

        override send(data: Parameters<WebSocket['send']>[0]): void {
          if (isSilent()) onTheWay.push(() => super.send(data));
          else super.send(data);
        }
      };
    },
    {
      from: new URL(addressOfServices).host,
      to: new URL(services.url).host,
      flag: key,
      silentFlag: silentKey,
    },
  );
}

/**
 * Switches the app's network. The page itself can still be loaded, because an installed app can always be opened.
 * Requests in a silent network arrive when there is one again, unless the app has given them up.
 */
export async function setNetwork(page: Page, network: Network): Promise<void> {
  const isKnown = networks.has(page);
  networks.set(page, network);
  if (!isKnown) {
    // The route is never removed, because the requests that it holds would then bypass the services of the road.
    await page.route(`${addressOfServices}/**`, (route) => pass(page, route));
    await page.addInitScript((flag) => {
      Object.defineProperty(navigator, 'onLine', {
        get: () => !localStorage.getItem(flag),
        configurable: true,
      });
    }, key);
  }
  await page.evaluate(
    ([flag, silentFlag, state]) => {
      const isOnline = state !== false;
      const hasChanged = navigator.onLine !== isOnline;
      if (isOnline) localStorage.removeItem(flag);
      else localStorage.setItem(flag, 'true');
      if (state === 'silent') localStorage.setItem(silentFlag, 'true');
      else localStorage.removeItem(silentFlag);
      Object.defineProperty(navigator, 'onLine', { get: () => isOnline, configurable: true });
      if (hasChanged) window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
      if (state !== 'silent') window.dispatchEvent(new Event('networkspeaks'));
    },
    [key, silentKey, network] as const,
  );
  const late = swallowed.get(page) ?? [];
  swallowed.delete(page);
  for (const route of late) await pass(page, route);
}

async function pass(page: Page, route: Route): Promise<void> {
  const network = networks.get(page);
  if (network === 'silent') swallowed.set(page, [...(swallowed.get(page) ?? []), route]);
  else await (network ? route.fallback() : route.abort('internetdisconnected'));
}

/**
 * Switches the network off during the next request to this path, which `act` causes. The request does not arrive, or
 * with `isAnswered` it is the last one that does.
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
