/*
 * Measures the work that the browser does when the app becomes visible again with a long history
 * of positions in its database. The app is first opened and used, so that its database exists, and
 * then left. changeDatabase copies the database file out of the browser, lets driveForAMonth fill
 * it through Node's SQLite, and writes it back. After a reload the page is hidden and shown nine
 * times, and the median work of showing it is divided by 100 ms.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { chromium, type Page } from '@playwright/test';
import { Notifications } from '~/e2e/pages/Notifications';
import { findBrowser } from '~/e2e/support/findBrowser';
import { stepOutOfApp } from '~/e2e/support/reopenApp';
import { startWork } from '~/e2e/support/startWork';
import { comesToRest, watchApp } from '~/e2e/support/watchApp';
import { startServices } from '~/services/startServices';
import { median } from './support/median';
import { openApp } from './support/openApp';
import { everything, watchOwnWork } from './support/ownWork';

const returns = 9;
/** A month of driving: every two seconds today, and twice a minute on the other days. */
const positions = 48_600;

/** The work of a browser when a driver of the older platform returns to the app after a month of driving. */
export async function benchComingBack(): Promise<{ name: string; ratio: number; limit: number }[]> {
  const services = await startServices();
  const browser = await chromium.launch(await findBrowser());
  try {
    const context = await openApp(browser, services);
    await watchApp(context);
    const page = await context.newPage();
    const device = await Notifications.of(page);
    await startWork(page);
    await stepOutOfApp(page);
    await changeDatabase(page, 'activities.db', driveForAMonth);
    await page.goto('/');
    await page.getByTestId('mainScreen').waitFor();
    const workOf = await watchOwnWork(page, everything);

    const works: number[] = [];
    // The page has to be at rest before it is hidden and again before it is shown, or work left
    // over from the step before would be counted. Only the change to visible and the rest after it
    // run inside workOf.
    while (works.length < returns) {
      await comesToRest(page);
      await device.setVisibility('hidden');
      await comesToRest(page);
      works.push(
        await workOf(async () => {
          await device.setVisibility('visible');
          await comesToRest(page);
        }),
      );
    }
    const name = 'Own work of coming back to the app after a month of driving, to 100 ms';
    return [{ name, ratio: median(works) / 100, limit: 1 }];
  } finally {
    await browser.close();
    await services.stop();
  }
}

function driveForAMonth(db: DatabaseSync): void {
  // Without a matching row get returns undefined, hence the empty object. The positions are stored
  // under the user found here, so work must have been started on the device before.
  const { userId } = db.prepare('SELECT userId FROM activities WHERE userId IS NOT NULL').get() ?? {};
  if (!userId) throw new Error('No driver has worked on this device');
  const insert = db.prepare(
    'INSERT INTO locations (userId, vehicleId, time, speed, latitude, longitude) VALUES (?, 12, ?, 80, ?, 5)',
  );
  const today = 16_200;
  db.exec('BEGIN');
  for (let left = positions; left > 0; left--) {
    // The loop counts down, so the oldest position is inserted first. With left at 16,199 the age
    // is 32,398 seconds, about nine hours; with left at 16,200 it is exactly one day.
    const age = left < today ? left * 2000 : 86_400_000 + (left - today) * 60_000;
    insert.run(userId as string, Date.now() - age, 52 - left / 100_000);
  }
  db.exec('COMMIT');
}

/** Changes a database while the app is closed. Each file in SQLite's pool starts with a block that has its name. */
async function changeDatabase(page: Page, name: string, change: (db: DatabaseSync) => void): Promise<void> {
  const file = await page.evaluateHandle(async (wanted) => {
    const pool = await (await navigator.storage.getDirectory()).getDirectoryHandle('expo-sqlite');
    for await (const key of pool.keys()) {
      const handle = await pool.getFileHandle(key);
      const path = (await (await handle.getFile()).slice(0, 512).text()).split('\0')[0];
      if (path?.split('/').at(-1) === wanted) return handle;
    }
    throw new Error(`There is no ${wanted}`);
  }, name);
  const bytes = await file.evaluate(async (handle) => {
    const content = (await handle.getFile()).slice(4096);
    return new Uint8Array(await content.arrayBuffer());
  });
  const folder = mkdtempSync(join(tmpdir(), 'corvanta-bench-'));
  try {
    const copy = join(folder, name);
    writeFileSync(copy, bytes);
    const db = new DatabaseSync(copy);
    change(db);
    // Closed before the copy is read again, so that everything SQLite still holds is in the file.
    db.close();
    await file.evaluate(
      async (handle, changed) => {
        // keepExistingData leaves the first 4,096 bytes as they are, and with them the name by
        // which the file is found. Without it the stream would start from an empty file.
        const stream = await handle.createWritable({ keepExistingData: true });
        await stream.write({ type: 'write', position: 4096, data: changed });
        await stream.close();
      },
      new Uint8Array(readFileSync(copy)),
    );
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
