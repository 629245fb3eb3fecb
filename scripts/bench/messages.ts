/*
 * Measures messages in two ways. benchSync runs in Node and times a whole inbox on its way into
 * the store, against parsing the same text and inserting it with plain SQLite. benchPage runs the
 * app in a browser, once with 20 and once with 2,000 messages, and measures the work of opening
 * the list and of showing a new message. The browser is shared by both runs, but each has its own
 * services and context.
 */
import { DatabaseSync } from 'node:sqlite';
import { chromium, type Page } from '@playwright/test';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { MessageReceiver } from '@/messaging/data/MessageReceiver';
import { MessagesPage } from '~/e2e/pages/MessagesPage';
import { findBrowser } from '~/e2e/support/findBrowser';
import { startWork } from '~/e2e/support/startWork';
import { startServices } from '~/services/startServices';
import { median } from './support/median';
import { messageHistory } from './support/messageHistory';
import { openApp } from './support/openApp';
import { watchOwnWork } from './support/ownWork';

const many = 2000;
const truck = 12;

/** From the text on the channel to the list in the state, compared with parsing it and inserting the same rows. */
export async function benchSync() {
  const published = JSON.stringify({ Inbox: messageHistory(many), Outbox: [], CleanMessages: 1 });
  setSlices(store, { auth: { vehicle: { id: truck } } });
  const sync = () =>
    new Promise<void>((resolve) => {
      const { messages } = store.getState().messagingReducer;
      // The subscription must exist before the sync starts, or a quick change could be missed. The
      // list is compared by identity, so the promise resolves when the state holds a new array,
      // even if its messages are the same as before.
      const stop = store.subscribe(() => {
        if (store.getState().messagingReducer.messages === messages) return;
        stop();
        resolve();
      });
      new MessageReceiver().syncTextMessages(JSON.parse(published));
    });

  const bare = new DatabaseSync(':memory:');
  bare.exec(`CREATE TABLE messages (id INTEGER PRIMARY KEY, vehicleId, remoteUserId, messageId, message,
    messageStatus, vehicleMessageId, messageType, createDatetime, isFavorite, isDelete, relatedMessageId)`);
  const insert = bare.prepare('INSERT INTO messages VALUES (NULL, ?, ?, ?, ?, ?, ?, ?, ?, ?, 0, ?)');
  const parseAndInsert = () => {
    // Emptying the table in the same transaction keeps it at 2,000 rows, so each round does equal
    // work.
    bare.exec('BEGIN; DELETE FROM messages');
    for (const { Addressee, ServerMsgId, Text, Status, Time } of JSON.parse(published).Inbox) {
      // Time is in seconds and Date expects milliseconds. A Time of 90 becomes 1970-01-01
      // 00:01:30.
      const time = new Date(Time * 1000).toISOString().slice(0, 19).replace('T', ' ');
      const body = JSON.stringify({ txt: Text, atch: null });
      insert.run(truck, String(Addressee), ServerMsgId, body, Status, null, 'Inbox', time, 'false', null);
    }
    bare.exec('COMMIT');
  };

  const ratios: number[] = [];
  // The two times of each ratio are taken directly after one another, so a change in the load of
  // the machine affects both. The median of 25 ratios ignores single outliers.
  while (ratios.length < 25) ratios.push((await timeOf(sync)) / (await timeOf(parseAndInsert)));
  if (store.getState().messagingReducer.messages.length !== many) throw new Error('The sync has not arrived');
  return [
    { name: 'A sync of 2,000 messages, to the bare parse and insert', ratio: median(ratios), limit: 2.5 },
  ];
}

export async function benchPage() {
  const browser = await chromium.launch(await findBrowser());
  const measureWith = async (count: number) => {
    const services = await startServices();
    try {
      // The messages are filed before the app opens, so they are already there when work starts.
      for (const message of messageHistory(count)) services.dispatch.file(truck, 'Inbox', message);
      const page = await (await openApp(browser, services)).newPage();
      await startWork(page);
      return await measure(page, (text) => services.dispatch.write(truck, text));
    } finally {
      await services.stop();
    }
  };
  try {
    // The awaits in the array run one after the other. Run together, the two measurements would
    // disturb each other.
    const [short, long] = [await measureWith(20), await measureWith(many)];
    return [
      // The list is in the state already, so there is no bare read to compare with.
      {
        name: 'Opening the page with 2,000 messages, to that with 20',
        ratio: long.opening / short.opening,
        limit: 2,
      },
      {
        name: 'Own work from a published message to its bubble among 2,000, to 100 ms',
        ratio: long.arrival / 100,
        limit: 1,
      },
    ];
  } finally {
    await browser.close();
  }
}

async function measure(page: Page, write: (text: string) => void) {
  const messages = new MessagesPage(page);
  const workOf = await watchOwnWork(page);
  // Finding a bubble with a locator would take most of the page's time.
  const isShown = (text: string) =>
    page.waitForFunction(
      `document.querySelector('[data-testid=messageList]')?.textContent.includes('${text}')`,
    );
  // Clicks inside the page, without the checks that a locator makes before its click, which would
  // add work to the measurement.
  const tap = (testId: string) => page.evaluate(`document.querySelector('[data-testid=${testId}]').click()`);
  await messages.open();
  await isShown('Stop 1:');

  const openings: number[] = [];
  const arrivals: number[] = [];
  for (let turn = 0; turn < 9; turn += 1) {
    await tap('bottomNavigationDriverActivitiesModule');
    // The old list must be gone before the next opening, or isShown would find the text in it at
    // once.
    await page.getByTestId('messageList').waitFor({ state: 'detached' });
    await page.waitForTimeout(500);
    openings.push(await workOf(() => tap('bottomNavigationMessaging').then(() => isShown('Stop 1:'))));
  }
  for (let turn = 0; turn < 9; turn += 1) {
    // Until then the last message is marked as read and saved.
    await page.waitForTimeout(1500);
    arrivals.push(
      await workOf(() => {
        // The message is written inside the measured work, with a text that is new in each turn,
        // so no earlier bubble can end the wait.
        write(`News ${turn}`);
        return isShown(`News ${turn}`);
      }),
    );
  }
  // Closes the app, so that it does no work in the shared browser while the next count is
  // measured.
  await page.context().close();
  return { opening: median(openings), arrival: median(arrivals) };
}

/**
 * Takes plain and asynchronous work alike, since await passes on a value that is not a promise.
 */
async function timeOf(work: () => unknown): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}
