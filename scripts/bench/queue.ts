import { fork } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage } from '@/core/bff/BffMessage';
import { bffQueueDbUpgrades } from '@/core/bff/queue/bffQueueDbHelper';
import { createBffStore } from '@/core/bff/testing/createBffStore';
import { logger } from '@/core/logging/logger';
import { median } from './support/median';

interface Figure {
  name: string;
  ratio: number;
  limit: number;
}

const measured = 300;
const asChild = 'measure-the-queue';
const type = 'INSERT_ACTIVITY';
const body = JSON.stringify({ activity: { id: 12, name: 'Loading', remarks: 'x'.repeat(400) } });

/** The time until a driver's entry is safely stored, compared with the bare insert of the same row. */
export async function benchQueue(): Promise<Figure[]> {
  // With real files, for which a process has to be started with its own setting.
  const folder = mkdtempSync(join(tmpdir(), 'bench-queue-'));
  const child = fork(import.meta.filename, [asChild], {
    env: { ...process.env, CORVANTA_DATA_DIR: folder },
    execArgv: [],
  });
  try {
    return await new Promise<Figure[]>((resolve, reject) => {
      child.on('message', (figures) => resolve(figures as Figure[]));
      child.on('exit', (code) => reject(new Error(`The measuring process ended with ${code}`)));
    });
  } finally {
    child.kill();
    rmSync(folder, { recursive: true, force: true });
  }
}

async function measure(folder: string): Promise<Figure[]> {
  logger.init();
  await startClientWithoutNetwork();
  const bare = openBareQueue(join(folder, 'bare.db'));
  const figures: Figure[] = [];
  for (const waiting of [10, 10_000]) {
    fill(new DatabaseSync(join(folder, 'bffQueue.db')), waiting);
    fill(bare, waiting);
    const insert = bare.prepare(insertSql);
    const bareTimes: number[] = [];
    const queueTimes: number[] = [];
    for (let turn = 0; turn < measured; turn += 1) {
      const start = performance.now();
      insert.run(...row());
      const middle = performance.now();
      await storeRequest();
      bareTimes.push(middle - start);
      queueTimes.push(performance.now() - middle);
    }
    figures.push({
      name: `Storing a request with ${waiting} waiting, to the bare insert`,
      ratio: median(queueTimes) / median(bareTimes),
      limit: 2,
    });
  }
  return figures;
}

async function startClientWithoutNetwork(): Promise<void> {
  const store = createBffStore();
  BFFClient.addMessageTypeToBeQueued(type);
  BFFClient.addStore(store);
  await BFFClient.initQueueDb();
  store.dispatch({ type: 'SET_CONNECTION_STATE', isConnected: false });
}

async function storeRequest(): Promise<void> {
  const message = new BffMessage('/v1/actions', body, type, { id: 12 }, 'POST', 2);
  const reason = await BFFClient.sendMessage(message).catch(String);
  if (!String(reason).includes('no internet connection')) throw new Error(`Not stored: ${reason}`);
}

const insertSql =
  'insert into messageQueue (priority, requestBody, route, type, extraData, httpAction, userId, timeStamp, headers) values (?, ?, ?, ?, ?, ?, ?, ?, ?)';

const row = () => [
  2,
  body,
  'http://localhost:8787/v1/actions',
  type,
  '{"id":12}',
  'POST',
  12345,
  Date.now(),
  '{"accept-language":"nl"}',
];

function openBareQueue(path: string): DatabaseSync {
  const database = new DatabaseSync(path);
  for (const statement of bffQueueDbUpgrades.upgrades.to_latest_version) database.exec(String(statement));
  return database;
}

/** Leaves this many requests in the queue. */
function fill(database: DatabaseSync, waiting: number): void {
  database.exec('begin; delete from messageQueue');
  const insert = database.prepare(insertSql);
  for (let index = 0; index < waiting; index += 1) insert.run(...row());
  database.exec('commit');
}

if (process.argv[2] === asChild) process.send?.(await measure(process.env.CORVANTA_DATA_DIR ?? ''));
