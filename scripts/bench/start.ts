import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, expect, type Page } from '@playwright/test';
import { ActivitiesPage } from '../../e2e/pages/ActivitiesPage';
import { HistoryPage } from '../../e2e/pages/HistoryPage';
import { MessagesPage } from '../../e2e/pages/MessagesPage';
import { SchedulePage } from '../../e2e/pages/SchedulePage';
import { findBrowser } from '../../e2e/support/findBrowser';
import { boxTruck, startPlannedDay } from '../../e2e/support/plannedWork';
import { ben, startWithChat } from '../../e2e/support/signInToChat';
import { writeHistory } from '../../services/chat/chatRoutes';
import { type RunningServices, startServices } from '../../services/startServices';
import { median } from './support/median';
import { messageHistory } from './support/messageHistory';
import { servedApp, servedEmptyApp, textOfEmptyApp } from './support/servedApp';

type Figure = { name: string; ratio: number; limit: number };
/** The page is ready when an element of the selector contains the text. */
type Goal = { selector: string; text: string };

const viewport = { width: 400, height: 800 };
const anywhere = (text: string): Goal => ({ selector: '#root', text });

/** The driver's wait for the first screen, compared with a page that was built the same way and only shows a text. */
export async function benchFirstScreen(): Promise<Figure[]> {
  const [app, emptyApp] = [await servedApp(), await servedEmptyApp()];
  const browser = await chromium.launch(await findBrowser());
  const firstTime = async (address: string, text: string) => {
    await using context = await browser.newContext({ viewport });
    return await timesTo([anywhere(text)], context, address);
  };
  try {
    const [ratio = Number.POSITIVE_INFINITY] = await compare(
      31,
      () => firstTime(app, 'I have read the privacy policy'),
      () => firstTime(emptyApp, textOfEmptyApp),
    );
    return [{ name: 'Start to the first screen in a browser, to an empty app', ratio, limit: 1.5 }];
  } finally {
    await browser.close();
  }
}

/** Text messages and the planning are on the older platform, the chat and the schedule on the fleet platform. */
const drivers = [
  {
    work: workOnOlderPlatform,
    goals: [
      {
        name: 'Start to the main screen with a planning and 2,000 messages, to an empty app',
        selector: '[data-testid="mainScreen"]',
        text: '',
        limit: 4,
      },
      {
        // Until these texts are there, the screen shows that it is loading. A browser has to start SQLite first.
        name: 'The same with the wait for the texts of the activities, which lie in the database',
        ...anywhere('Start a new workflow'),
        limit: 7,
      },
    ],
  },
  {
    work: workOnFleetPlatform,
    goals: [
      {
        name: 'Start to the filled main screen with a schedule and a chat of 2,000 messages, to an empty app',
        selector: '[data-testid^="rowItemID_"]',
        text: '',
        limit: 5,
      },
    ],
  },
];

/** The wait of a signed-in driver for the main screen, compared with the same empty app. */
export async function benchMainScreen(): Promise<Figure[]> {
  const [app, emptyApp] = [await servedApp(), await servedEmptyApp()];
  const figures: Figure[] = [];
  for (const { work, goals } of drivers) {
    const services = await startServices();
    // A start that is cut off while it renews the tokens must not sign the driver out of the next one.
    services.drivers.allowsReuse = true;
    const profile = mkdtempSync(join(tmpdir(), 'corvanta-bench-'));
    const device = await openDevice(profile, app, services);
    try {
      const page = await device.newPage();
      await work(page, services);
      await closeAtRest(page);
      const ratios = await compare(
        15,
        () => timesTo(goals, device, app, closeAtRest),
        () => timesTo([anywhere(textOfEmptyApp)], device, emptyApp),
      );
      figures.push(
        ...goals.map(({ name, limit }, goal) => ({
          name,
          limit,
          ratio: ratios[goal] ?? Number.POSITIVE_INFINITY,
        })),
      );
    } finally {
      await device.close();
      await services.stop();
      rmSync(profile, { recursive: true, force: true });
    }
  }
  return figures;
}

/** A browser that keeps its data on disk, like a driver's. No `route` for the services: it would delay every file. */
async function openDevice(
  profile: string,
  baseURL: string,
  services: RunningServices,
): Promise<BrowserContext> {
  const { args = [], ...found } = await findBrowser();
  const toServices = `--host-resolver-rules=MAP localhost:8787 127.0.0.1:${new URL(services.url).port}`;
  const device = await chromium.launchPersistentContext(profile, {
    ...found,
    args: [...args, toServices],
    baseURL,
    viewport,
    hasTouch: true,
    permissions: ['geolocation', 'notifications', 'camera'],
  });
  device.setDefaultTimeout(120_000);
  return device;
}

async function workOnOlderPlatform(page: Page, services: RunningServices): Promise<void> {
  for (const message of messageHistory(2000)) services.dispatch.file(boxTruck.id, 'Inbox', message);
  await startPlannedDay(page, services);
  await new MessagesPage(page).open();
  await page.getByText('Stop 1:').waitFor();
  await page.getByTestId('bottomNavigationDriverActivitiesModule').click();
  await new ActivitiesPage(page).isShown();
}

async function workOnFleetPlatform(page: Page, services: RunningServices): Promise<void> {
  const count = 2000;
  writeHistory(services.chat, 'usr-1004', ben.id, count);
  const chat = await startWithChat(page);
  const pages = () => services.switches.arrived.filter(({ url }) => url === '/chat/getChatMessages').length;
  await expect.poll(pages, { timeout: 600_000 }).toBeGreaterThan(count / 20);
  await chat.open('Yusuf Demir');
  await chat.message(`Message ${count}`).waitFor();
  await chat.goBack();
  const schedule = new SchedulePage(page);
  await schedule.open();
  await schedule.legs.first().waitFor();
  await page.getByTestId('bottomNavigationActivityNavigator').click();
  await new HistoryPage(page).activities.first().waitFor();
}

/** Waits until the app is up to date and has saved everything, as before a driver closes it. */
async function closeAtRest(page: Page): Promise<void> {
  await page.waitForTimeout(1500);
  await page.close();
}

/** The ratio for each goal. The starts take turns, because the load of the machine changes. */
async function compare(
  starts: number,
  start: () => Promise<number[]>,
  startEmpty: () => Promise<number[]>,
): Promise<number[]> {
  const times: number[][] = [];
  const emptyTimes: number[] = [];
  while (times.length < starts) {
    times.push(await start());
    emptyTimes.push(...(await startEmpty()));
  }
  const [goals = []] = times;
  return goals.map((_, goal) => median(times.flatMap((ofStart) => ofStart[goal] ?? [])) / median(emptyTimes));
}

/** Milliseconds from the start of a new page until each goal is visible. Browsers may not cache the served files. */
async function timesTo(
  goals: Goal[],
  context: BrowserContext,
  address: string,
  close = (page: Page) => page.close(),
): Promise<number[]> {
  const page = await context.newPage();
  await page.addInitScript((wanted) => {
    const timeTo = ({ selector, text }: Goal) =>
      new Promise((resolve) => {
        const look = () => {
          if (!document.querySelector(selector)?.textContent?.includes(text)) requestAnimationFrame(look);
          else requestAnimationFrame(() => setTimeout(() => resolve(performance.now())));
        };
        look();
      });
    void Promise.all(wanted.map(timeTo)).then((shownAt) => Object.assign(window, { shownAt }));
  }, goals);
  await page.goto(address, { waitUntil: 'commit' });
  const shownAt = await page.waitForFunction(() => (window as { shownAt?: number[] }).shownAt);
  const times = (await shownAt.jsonValue()) ?? [];
  await close(page);
  return times;
}
