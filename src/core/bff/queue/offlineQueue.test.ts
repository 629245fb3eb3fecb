import { type ChildProcess, fork } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { bundleForNode } from '~/scripts/lib/bundleForNode.mjs';
import { readJournal } from '../testing/queueJournal';

const requests = 500;
const kills = 10;

let folder: string;
let journal: string;
let children: ChildProcess[];

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'offline-queue-'));
  journal = join(folder, 'journal');
  writeFileSync(journal, '');
  children = [];
  await bundleForNode(
    ['appProcess', 'serverProcess'].map((name) => join(import.meta.dirname, `../testing/${name}.ts`)),
    folder,
  );
});

afterEach(async () => {
  await Promise.all(children.map(kill));
  rmSync(folder, { recursive: true });
});

async function kill(child: ChildProcess): Promise<void> {
  if (child.exitCode !== null || child.signalCode !== null) return;
  const gone = new Promise((resolve) => child.once('exit', resolve));
  child.kill('SIGKILL');
  await gone;
}

const freePort = () =>
  new Promise<number>((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const address = server.address();
      server.close(() => resolve(typeof address === 'object' && address ? address.port : 0));
    });
  });

test(`${requests} requests written while the server comes and goes and the app is killed ${kills} times all arrive, the older ones of each priority first, and twice only when the answer did not get through`, async () => {
  const port = await freePort();
  const env = {
    ...process.env,
    CORVANTA_DATA_DIR: folder,
    EXPO_PUBLIC_LOCAL_SERVICES: `http://127.0.0.1:${port}`,
    QUEUE_JOURNAL: journal,
    QUEUE_PORT: String(port),
    QUEUE_REQUESTS: String(requests),
  };
  const start = (name: string) => {
    const child = fork(join(folder, `${name}.mjs`), { env, execArgv: [] });
    children.push(child);
    return child;
  };
  /** Resolves with true once the process sends a matching message, and with false when it exits before that. */
  const hear = (child: ChildProcess, isIt: (message: unknown) => boolean) =>
    new Promise<boolean>((resolve) => {
      child.on('message', (message) => isIt(message) && resolve(true));
      child.on('exit', () => resolve(false));
    });

  let isOver = false;
  const serverLives = (async () => {
    while (!isOver) {
      const server = start('serverProcess');
      // The server is killed after a number of requests, not after a time: on a slow machine it would answer none.
      const lifetime = 10 + 60 * Math.random();
      await hear(server, (count) => Number(count) >= lifetime);
      await kill(server);
      await wait(100 * Math.random());
    }
  })();
  for (let life = 1; life <= kills; life += 1) {
    const killAfter = ((life - Math.random()) * requests) / kills;
    const app = start('appProcess');
    expect(await hear(app, (count) => Number(count) >= killAfter)).toBe(true);
    await wait(20 * Math.random());
    await kill(app);
  }
  expect(await hear(start('appProcess'), (message) => message === 'empty')).toBe(true);
  isOver = true;
  await Promise.all(children.map(kill));
  await serverLives;

  const written = new Set<number>();
  const arrived: number[] = [];
  const answered = new Set<number>();
  const repeated: number[] = [];
  let lastAnswered = 0;
  for (const { event, id } of readJournal(journal)) {
    if (event === 'written') written.add(id);
    // Killed before it could delete the request that had just been answered.
    if (event === 'app started') answered.delete(lastAnswered);
    if (event === 'answered') {
      answered.add(id);
      lastAnswered = id;
    }
    if (event !== 'arrived') continue;
    if (answered.has(id)) repeated.push(id);
    if (!arrived.includes(id)) arrived.push(id);
  }
  expect(written.size).toBe(requests);
  expect([...written].filter((id) => !arrived.includes(id))).toEqual([]);
  expect(repeated).toEqual([]);
  for (const priority of [0, 1, 2]) {
    const ids = arrived.filter((id) => id % 3 === priority);
    expect(ids).toEqual([...ids].sort((one, other) => one - other));
  }
});
