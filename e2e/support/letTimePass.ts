import type { Page, Request } from '@playwright/test';

/** Long enough for the next request of a queue to follow. */
const quiet = 300;

interface Traffic {
  underWay: Set<Request>;
  lastChange: number;
}

const trafficOf = new WeakMap<Page, Traffic>();

/** Call it before the app is opened. */
export async function takeTheClock(page: Page): Promise<void> {
  const traffic: Traffic = { underWay: new Set(), lastChange: 0 };
  const begins = (request: Request) => {
    // The real-time client always waits for an answer.
    if (request.url().includes('/v2/subscribe/')) return;
    traffic.underWay.add(request);
    traffic.lastChange = Date.now();
  };
  const ends = (request: Request) => {
    traffic.underWay.delete(request);
    traffic.lastChange = Date.now();
  };
  page.on('request', begins).on('requestfinished', ends).on('requestfailed', ends);
  trafficOf.set(page, traffic);
  await page.clock.install();
}

/** Not while a request is under way: it would have waited all that time, count as lost and go out again. */
export async function letTimePass(page: Page, milliseconds: number): Promise<void> {
  const traffic = trafficOf.get(page);
  while (traffic && (traffic.underWay.size > 0 || Date.now() - traffic.lastChange < quiet)) {
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  await page.clock.fastForward(milliseconds);
}
