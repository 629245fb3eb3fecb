import { type Browser, chromium } from '@playwright/test';
import { PrivacyPolicyPage } from '../../e2e/pages/PrivacyPolicyPage';
import { SignInPage } from '../../e2e/pages/SignInPage';
import { findBrowser } from '../../e2e/support/findBrowser';
import { startServices } from '../../services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';

const signIns = 7;

/** What the app itself adds to the answers of the services, from "Sign in" to the page of the vehicle. */
export async function benchSignIn(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const browser = await chromium.launch(await findBrowser());
  const times: number[] = [];
  try {
    while (times.length < signIns) times.push(await ownTime(browser));
  } finally {
    await browser.close();
  }
  return [{ name: 'Own time of a sign-in, to 500 ms', ratio: median(times) / 500, limit: 1 }];
}

async function ownTime(browser: Browser): Promise<number> {
  const services = await startServices();
  const context = await openApp(browser, services);
  const page = await context.newPage();
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  await page.evaluate(() => {
    let tappedAt = 0;
    const noteTap = () => {
      tappedAt = performance.now();
    };
    document.addEventListener('click', noteTap, { capture: true });
    const look = () => {
      if (document.querySelector('[placeholder="Vehicle code"]')) {
        const shownAt = performance.now();
        const answers = performance
          .getEntriesByType('resource')
          .filter(({ name, startTime }) => name.endsWith('/oauth/token') && startTime >= tappedAt);
        // They are asked one after the other.
        const waited = answers.reduce((sum, { duration }) => sum + duration, 0);
        Object.assign(window, { ownTime: answers.length > 0 ? shownAt - tappedAt - waited : undefined });
      } else requestAnimationFrame(look);
    };
    look();
  });
  // A driver types for longer than the rest of the app takes to load.
  await page.waitForTimeout(1500);
  await new SignInPage(page).signIn('anna@corvanta.test', 'Trucks-2024');
  const own = await page.waitForFunction(() => (window as { ownTime?: number }).ownTime);
  const time = (await own.jsonValue()) ?? Number.POSITIVE_INFINITY;
  await context.close();
  await services.stop();
  return time;
}
