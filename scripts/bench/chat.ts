/*
 * Measures a chat in a real browser against services started for the run, and returns each figure
 * as a ratio with its limit. A probe placed in the page before the app loads records database
 * waits and saved characters. Both histories must be loaded before the timing starts. Opening is
 * timed from the conversation list; arrival, typing and scrolling are then measured one after the
 * other in the long conversation, which stays open.
 */
import { chromium, type Page } from '@playwright/test';
import type { ChatPages } from '~/e2e/pages/ChatPages';
import { findBrowser } from '~/e2e/support/findBrowser';
import { ben, startWithChat } from '~/e2e/support/signInToChat';
import type { ChatService } from '~/services/chat/ChatService';
import { writeHistory } from '~/services/chat/chatRoutes';
import { startServices } from '~/services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';
import { watchOwnWork } from './support/ownWork';

/**
 * Milliseconds per frame at 60 frames per second, about 16.7.
 */
const frame = 1000 / 60;
/**
 * The count is also the number in the message text that timeOpening waits for.
 */
const long = { id: 'usr-1004', name: 'Yusuf Demir', count: 5000 };
const short = { id: 'usr-1005', name: 'Hanna Weber', count: 20 };

/** The values that the page measures itself. */
type Probed = Window & { probe: { longestQuery: number; savedCharacters: number } };

/** A conversation of 5,000 messages in a browser: opening it, receiving a message and a typing event, and scrolling. */
export async function benchChat(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const services = await startServices();
  const browser = await chromium.launch(await findBrowser());
  try {
    for (const { id, count } of [long, short]) writeHistory(services.chat, id, ben.id, count);
    const context = await openApp(browser, services);
    // Must come before newPage, as an init script only runs in documents that load after it is
    // added.
    await context.addInitScript(installProbe);
    const chat = await startWithChat(await context.newPage());
    // Waits until the whole history is loaded. After its last full page, the app asks for an empty one.
    const pages = () => services.switches.arrived.filter(({ url }) => url === '/chat/getChatMessages').length;
    // Ends when no request was added in two seconds and at least 250 (5000 / 20) have arrived. The
    // -1 forces a first round.
    for (let before = -1; before !== pages() || before < long.count / 20; ) {
      before = pages();
      await chat.page.waitForTimeout(2000);
    }

    const ratios: number[] = [];
    // Short and long take turns, so that a slow spell of the machine touches both. With 100 ms for
    // few, 260 for many and a read of 80, the ratio is 260 / (200 + 80) = 0.93.
    while (ratios.length < 9) {
      const [few, many] = [await timeOpening(chat, short), await timeOpening(chat, long)];
      ratios.push(many.total / (2 * few.total + many.read));
    }
    // timeOpening ends by going back, and the measurements below need the long conversation open.
    await chat.open(long.name);
    return [
      {
        name: 'Opening 5,000 messages, to twice the time for 20 and the bare read',
        ratio: median(ratios),
        limit: 1,
      },
      {
        name: 'Own work for a message that arrives among 5,000, to two frames',
        ratio: (await measureArrival(chat.page, services.chat)) / (2 * frame),
        limit: 1,
      },
      {
        name: 'State saved for a typing event, to 100 KB',
        ratio: (await measureTyping(chat, services.chat)) / 100_000,
        limit: 1,
      },
      {
        name: 'Share of frames with more own work than fits, while scrolling 5,000 messages',
        ratio: await measureScrolling(chat.page),
        limit: 0.1,
      },
    ];
  } finally {
    await browser.close();
    await services.stop();
  }
}

/** The database runs in a worker. Its slowest answer while a conversation opens counts as the bare read. */
function installProbe(): void {
  // The window gets this same object, so a reset by timeOpening is seen here too. The function
  // runs in the page and cannot use constants of this module.
  const probe = { longestQuery: 0, savedCharacters: 0 };
  Object.assign(window, { probe });
  const asked = new Map<unknown, number>();
  window.Worker = class extends Worker {
    constructor(...given: ConstructorParameters<typeof Worker>) {
      super(...given);
      this.addEventListener('message', ({ data }) => {
        const start = asked.get(data?.id);
        if (start) probe.longestQuery = Math.max(probe.longestQuery, performance.now() - start);
      });
    }

    /**
     * Notes the time before sending, under the id by which the answer is matched. A transfer list
     * is wrapped in options, so that one call serves both forms.
     */
    override postMessage(message: { id?: unknown }, more?: Transferable[] | StructuredSerializeOptions) {
      if (message?.id !== undefined) asked.set(message.id, performance.now());
      super.postMessage(message, Array.isArray(more) ? { transfer: more } : more);
    }
  };
  const { put } = IDBObjectStore.prototype;
  IDBObjectStore.prototype.put = function (value, key) {
    if (this.transaction.db.name === 'corvanta-values') probe.savedCharacters += String(value).length;
    return put.call(this, value, key);
  };
}

/** Resolves in the page when a bubble with this text is rendered. Checking from outside would add work to the page. */
function untilDrawn(text: string): Promise<void> {
  // Compares the whole text, so "News 1" is not taken for "News 10". It is only checked after a
  // change in the page, so watching must start before the text appears.
  const isThere = () =>
    [...document.querySelectorAll('[data-testid="textBubbleText"]')].some(
      ({ textContent }) => textContent === text,
    );
  return new Promise((resolve) => {
    const watch = new MutationObserver(() => {
      if (!isThere()) return;
      watch.disconnect();
      requestAnimationFrame(() => resolve());
    });
    watch.observe(document.body, { subtree: true, childList: true, characterData: true });
  });
}

async function timeOpening(chat: ChatPages, { name, count }: typeof long) {
  const { page } = chat;
  const line = await chat.line(name).elementHandle();
  // Not awaited yet, because the watch must be running before the click. The end time is read in
  // the page, on the same clock as the start.
  const isDrawn = page
    .evaluate(untilDrawn, `Message ${count}`)
    .then(() => page.evaluate(() => performance.now()));
  // Reset, clock and click happen in one call, so no round trip to the browser is counted between
  // them.
  const start = await line?.evaluate((button: HTMLElement) => {
    (window as unknown as Probed).probe.longestQuery = 0;
    const now = performance.now();
    button.click();
    return now;
  });
  const total = (await isDrawn) - (start ?? 0);
  const read = await page.evaluate(() => (window as unknown as Probed).probe.longestQuery);
  // Without a measured read, the ratio would silently lose that part of its divisor.
  if (read === 0) throw new Error('The read of the messages was not seen');
  await page.waitForTimeout(500);
  await chat.goBack();
  await page.waitForTimeout(500);
  return { total, read };
}

/** Includes storing the message, but not the receipt after the driver has read it. */
async function measureArrival(page: Page, service: ChatService): Promise<number> {
  const workOf = await watchOwnWork(page);
  const times: number[] = [];
  while (times.length < 15) {
    await page.waitForTimeout(1500);
    const text = `News ${times.length}`;
    // Starts watching before the message is sent, or a quick bubble could be missed.
    const isDrawn = page.evaluate(untilDrawn, text);
    const arrive = async () => {
      service.send(long.id, ben.id, text);
      await isDrawn;
      // Work that follows the drawing, within 300 ms, counts as well.
      await page.waitForTimeout(300);
    };
    times.push(await workOf(arrive));
  }
  return median(times);
}

/**
 * Returns the characters saved between two readings. Each reading first waits two seconds, so that
 * delayed saves are included; 30,000 characters give a ratio of 0.3.
 */
async function measureTyping(chat: ChatPages, service: ChatService): Promise<number> {
  const saved = async () => {
    await chat.page.waitForTimeout(2000);
    return chat.page.evaluate(() => (window as unknown as Probed).probe.savedCharacters);
  };
  const before = await saved();
  // Opening the chat should already have saved something; zero would make any typing result look
  // good.
  if (before === 0) throw new Error('The saving of the state was not seen');
  service.type(long.id, ben.id, true);
  await chat.part('typing').waitFor();
  return (await saved()) - before;
}

/** Three screens per second, as after a strong swipe. */
async function measureScrolling(page: Page): Promise<number> {
  const workOf = await watchOwnWork(page);
  const list = await page.getByTestId('messageList').elementHandle();
  const step = () =>
    list?.evaluate(async (element) => {
      // 40 pixels per frame is 2,400 per second at 60 frames.
      element.scrollTop -= 40;
      // The timeout lets the step end after the frame callback, so that work done in the frame
      // belongs to this step.
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    }) ?? Promise.reject(new Error('There is no list'));
  const works: number[] = [];
  while (works.length < 400) works.push(await workOf(step));
  // With 400 steps, 40 slow ones give 0.1, which just meets the limit.
  return works.filter((work) => work > frame).length / works.length;
}
