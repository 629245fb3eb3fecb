import { chromium } from '@playwright/test';
import { MessagesPage } from '~/e2e/pages/MessagesPage';
import { findBrowser } from '~/e2e/support/findBrowser';
import { startWork } from '~/e2e/support/startWork';
import { startServices } from '~/services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';
import { watchOwnWork } from './support/ownWork';

const count = 30;
const allowed = 100;
const truck = 12;

/** The work of a browser from a dispatcher's message until it is shown. */
export async function benchPublishedMessage(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const services = await startServices();
  const browser = await chromium.launch(await findBrowser());
  try {
    const page = await (await openApp(browser, services)).newPage();
    const messages = new MessagesPage(page);
    await startWork(page);
    await messages.open();
    const workOf = await watchOwnWork(page);

    const times: number[] = [];
    while (times.length < count) {
      const text = `Gate ${times.length} is free`;
      // An observer, because repeated searching would add to the app's work.
      const seen = await page.evaluateHandle(`({
        isDrawn: new Promise((resolve) => new MutationObserver((_, observer) => {
          if (!document.body.textContent.includes('${text}')) return;
          observer.disconnect();
          requestAnimationFrame(() => setTimeout(resolve));
        }).observe(document.body, { childList: true, characterData: true, subtree: true })),
      })`);
      const work = await workOf(() => {
        services.dispatch.write(truck, text);
        return seen.evaluate((watch) => (watch as { isDrawn: Promise<void> }).isDrawn);
      });
      times.push(work);
    }
    const name = `Own work from a published message to the screen, to ${allowed} ms`;
    return [{ name, ratio: median(times) / allowed, limit: 1 }];
  } finally {
    await browser.close();
    await services.stop();
  }
}
