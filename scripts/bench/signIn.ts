import { type Browser, chromium } from '@playwright/test';
import { PrivacyPolicyPage } from '~/e2e/pages/PrivacyPolicyPage';
import { SignInPage } from '~/e2e/pages/SignInPage';
import { findBrowser } from '~/e2e/support/findBrowser';
import { type RunningServices, startServices } from '~/services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';

const signIns = 7;

interface Road {
  name: string;
  userName: string;
  password: string;
  /** The selector of an element on the last page. */
  goal: string;
}

const roads: Road[] = [
  {
    name: 'to the page of the vehicle',
    userName: 'anna@corvanta.test',
    password: 'Trucks-2024',
    goal: '[placeholder="Vehicle code"]',
  },
  {
    name: 'with a vehicle to the main screen',
    userName: 'ben@corvanta.test',
    password: 'Trailers-2024',
    goal: '[data-testid="userAvatar"]',
  },
];

/** The time that the app adds to the answers of the services, from the tap on "Sign in". */
export async function benchSignIn(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const browser = await chromium.launch(await findBrowser());
  const figures: { name: string; ratio: number; limit: number }[] = [];
  try {
    for (const road of roads) {
      const times: number[] = [];
      while (times.length < signIns) times.push(await ownTime(browser, road));
      figures.push({
        name: `Own time of a sign-in ${road.name}, to 500 ms`,
        ratio: median(times) / 500,
        limit: 1,
      });
    }
  } finally {
    await browser.close();
  }
  return figures;
}

async function ownTime(browser: Browser, { userName, password, goal }: Road): Promise<number> {
  const services = await startServices();
  await takeVehicle(services);
  const context = await openApp(browser, services);
  const page = await context.newPage();
  await page.goto('/');
  await new PrivacyPolicyPage(page).accept();
  await page.evaluate((selector) => {
    let tappedAt = 0;
    const noteTap = () => {
      tappedAt = performance.now();
    };
    document.addEventListener('click', noteTap, { capture: true });
    const look = () => {
      if (!document.querySelector(selector)) return void requestAnimationFrame(look);
      const shownAt = performance.now();
      // The time during which several requests are open counts once.
      let waited = 0;
      let waitedUntil = tappedAt;
      const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      for (const { name, startTime, responseEnd } of answers.sort((a, b) => a.startTime - b.startTime)) {
        const end = Math.min(responseEnd, shownAt);
        if (!name.includes(':8787/') || end <= waitedUntil) continue;
        waited += end - Math.max(startTime, waitedUntil);
        waitedUntil = end;
      }
      Object.assign(window, { ownTime: shownAt - tappedAt - waited });
    };
    look();
  }, goal);
  // While a driver types his name and password, the rest of the app is loaded.
  await page.waitForTimeout(1500);
  await new SignInPage(page).signIn(userName, password);
  const own = await page.waitForFunction(() => (window as { ownTime?: number }).ownTime);
  const time = (await own.jsonValue()) ?? Number.POSITIVE_INFINITY;
  await context.close();
  await services.stop();
  return time;
}

/** Gives the fleet driver a vehicle, so that the sign-in leads to the main screen. */
async function takeVehicle({ url }: RunningServices): Promise<void> {
  const post = async (path: string, body: object, token = '') => {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    const answer = await fetch(url + path, { method: 'POST', headers, body: JSON.stringify(body) });
    return (await answer.json()) as { access_token: string };
  };
  const account = { username: 'ben@corvanta.test', password: 'Trailers-2024' };
  const { access_token: token } = await post('/oauth/token', {
    ...account,
    realm: 'UM-quillon',
    client_id: 'corvanta-local',
  });
  await post('/v2/api/action/link', { assetId: 'a-102' }, token);
}
