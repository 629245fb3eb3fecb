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
/** A page is there when something that the selector finds holds the text. */
type Goal = { selector: string; text: string };

const starts = 31;
const viewport = { width: 400, height: 800 };
const anywhere = (text: string): Goal => ({ selector: '#root', text });

/** How long a driver waits for the first screen, to a page of the same stack that only shows a text. */
export async function benchFirstScreen(): Promise<Figure[]> {
  const [app, emptyApp] = [await servedApp(), await servedEmptyApp()];
  const browser = await chromium.launch(await findBrowser());
  const firstTime = async (address: string, text: string) => {
    await using context = await browser.newContext({ viewport });
    return await timeToGoal(context, address, anywhere(text));
  };
  try {
    const ratio = await compare(
      () => firstTime(app, 'I have read the privacy policy'),
      () => firstTime(emptyApp, textOfEmptyApp),
    );
    return [{ name: 'Start to the first screen in a browser, to an empty app', ratio, limit: 1.5 }];
  } finally {
    await browser.close();
  }
}

/** Text messages and the planning belong to the older platform, the chat and the schedule to the fleet platform. */
export const drivers = [
  {
    has: 'a planning and 2,000 messages',
    work: workOnOlderPlatform,
    goal: anywhere('Start a new workflow'),
  },
  {
    has: 'a schedule and a chat of 5,000 messages',
    work: workOnFleetPlatform,
    goal: { selector: '[data-testid^="rowItemID_"]', text: '' },
  },
];

/** How long a driver who is signed in waits for his activities on the main screen, to the same empty app. */
export async function benchMainScreen(): Promise<Figure[]> {
  const [app, emptyApp] = [await servedApp(), await servedEmptyApp()];
  const figures: Figure[] = [];
  for (const { has, work, goal } of drivers) {
    const services = await startServices();
    // A route of the driver's own would hold up every file of the app on its way.
    const { args = [], ...found } = await findBrowser();
    const toServices = `--host-resolver-rules=MAP localhost:8787 127.0.0.1:${new URL(services.url).port}`;
    const browser = await chromium.launch({ ...found, args: [...args, toServices] });
    // A start that is ended in the middle of a renewal must not sign the driver out of the next one.
    services.drivers.allowsReuse = true;
    try {
      const permissions = ['geolocation', 'notifications', 'camera'];
      const device = await browser.newContext({ baseURL: app, viewport, hasTouch: true, permissions });
      const page = await device.newPage();
      page.setDefaultTimeout(120_000);
      await work(page, services);
      await closeAtRest(page);
      const ratio = await compare(
        () => timeToGoal(device, app, goal, closeAtRest),
        () => timeToGoal(device, emptyApp, anywhere(textOfEmptyApp)),
      );
      figures.push({ name: `Start to the main screen with ${has}, to an empty app`, ratio, limit: 4 });
    } finally {
      await browser.close();
      await services.stop();
    }
  }
  return figures;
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
  const count = 5000;
  writeHistory(services.chat, 'usr-1004', ben.id, count);
  const chat = await startWithChat(page);
  const pages = () => services.switches.arrived.filter(({ url }) => url === '/chat/getChatMessages').length;
  await expect.poll(pages).toBeGreaterThan(count / 20);
  await chat.open('Yusuf Demir');
  await chat.message(`Message ${count}`).waitFor();
  await chat.goBack();
  const schedule = new SchedulePage(page);
  await schedule.open();
  await schedule.legs.first().waitFor();
  await page.getByTestId('bottomNavigationActivityNavigator').click();
  await new HistoryPage(page).activities.first().waitFor();
}

/** A driver closes the app when it has caught up with the office, and has saved that. */
async function closeAtRest(page: Page): Promise<void> {
  await page.waitForTimeout(1500);
  await page.close();
}

/** Alternately, so that both meet the same moments of a busy machine. */
async function compare(time: () => Promise<number>, emptyTime: () => Promise<number>): Promise<number> {
  const times: number[] = [];
  const emptyTimes: number[] = [];
  while (times.length < starts) {
    times.push(await time());
    emptyTimes.push(await emptyTime());
  }
  return median(times) / median(emptyTimes);
}

/** Milliseconds from the start of a new page until the goal is painted. The browser has kept none of its files. */
export async function timeToGoal(
  context: BrowserContext,
  address: string,
  goal: Goal,
  close = (page: Page) => page.close(),
): Promise<number> {
  const page = await context.newPage();
  await page.addInitScript(({ selector, text }) => {
    const look = () => {
      if (document.querySelector(selector)?.textContent?.includes(text)) {
        requestAnimationFrame(() => setTimeout(() => Object.assign(window, { shownAt: performance.now() })));
      } else requestAnimationFrame(look);
    };
    look();
  }, goal);
  await page.goto(address, { waitUntil: 'commit' });
  const shownAt = await page.waitForFunction(() => (window as { shownAt?: number }).shownAt);
  const time = (await shownAt.jsonValue()) ?? Number.POSITIVE_INFINITY;
  await close(page);
  return time;
}
