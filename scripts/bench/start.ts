import { type Browser, chromium } from '@playwright/test';
import { findBrowser } from '../../e2e/support/findBrowser';
import { median } from './support/median';
import { servedApp, servedEmptyApp, textOfEmptyApp } from './support/servedApp';

const starts = 31;

/** How long a driver waits for the first screen, to a page of the same stack that only shows a text. */
export async function benchStart(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const [app, emptyApp] = [await servedApp(), await servedEmptyApp()];
  const browser = await chromium.launch(await findBrowser());
  const times: number[] = [];
  const emptyTimes: number[] = [];
  try {
    // Alternately, so that both meet the same moments of a busy machine.
    for (let start = 0; start < starts; start += 1) {
      times.push(await timeToText(browser, app, 'I have read the privacy policy'));
      emptyTimes.push(await timeToText(browser, emptyApp, textOfEmptyApp));
    }
  } finally {
    await browser.close();
  }
  return [
    {
      name: 'Start to the first screen in a browser, to an empty app',
      ratio: median(times) / median(emptyTimes),
      limit: 1.5,
    },
  ];
}

/** Milliseconds from the start of a page that the browser has never seen until the text is painted. */
async function timeToText(browser: Browser, address: string, text: string): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 400, height: 800 } });
  const page = await context.newPage();
  await page.addInitScript((wanted) => {
    const look = () => {
      if (document.body?.textContent?.includes(wanted)) {
        requestAnimationFrame(() => setTimeout(() => Object.assign(window, { shownAt: performance.now() })));
      } else requestAnimationFrame(look);
    };
    look();
  }, text);
  await page.goto(address, { waitUntil: 'commit' });
  const shownAt = await page.waitForFunction(() => (window as { shownAt?: number }).shownAt);
  const time = (await shownAt.jsonValue()) ?? Number.POSITIVE_INFINITY;
  await context.close();
  return time;
}
