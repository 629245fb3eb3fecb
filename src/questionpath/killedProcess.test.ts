import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { build } from 'esbuild';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningServices, startServices } from '../../services/startServices';
import { startApp } from './testing/startApp';

let services: RunningServices;
let folder: string;
let script: string;
beforeAll(async () => {
  services = await startServices();
  folder = mkdtempSync(join(tmpdir(), 'corvanta-killed-'));
  script = join(folder, 'answerUntilKilled.mjs');
  await build({
    entryPoints: [join(import.meta.dirname, 'testing/answerUntilKilled.ts')],
    outfile: script,
    bundle: true,
    format: 'esm',
    platform: 'node',
    mainFields: ['browser', 'module', 'main'],
    resolveExtensions: ['.node.ts', '.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
    alias: { 'react-native': 'react-native-web' },
    define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"' },
    banner: {
      js: "import { createRequire as requireFrom } from 'node:module'; const require = requireFrom(import.meta.url);",
    },
    logLevel: 'error',
  });
}, 60_000);
afterAll(async () => {
  await services.stop();
  rmSync(folder, { recursive: true, force: true });
});

/** The number of answers that were saved before the process was killed. */
async function answerUntilKilled(phone: string, fatalWrite: number): Promise<number> {
  const app = spawn(process.execPath, [script, services.url, String(fatalWrite)], {
    env: { ...process.env, CORVANTA_DATA_DIR: phone },
  });
  const [saved, errors, signal] = await Promise.all([
    text(app.stdout),
    text(app.stderr),
    new Promise((resolve) => app.on('exit', (_code, name) => resolve(name))),
  ]);
  expect(signal, errors).toBe('SIGKILL');
  return Number(saved.trim().split('\n').at(-1));
}

it('a path keeps every saved answer, whenever the system ends the app', async () => {
  const phone = join(folder, 'phone');
  const start = () => startApp({ folder: phone, backendUrl: services.url, generation: 'v1' });
  let app = await start();
  const running = () => app.state().activities;
  const answer = (data: InstanceType<typeof app.StringData> | InstanceType<typeof app.SelectedChoice>) =>
    app.store.dispatch(app.actions.answerQuestion(app.ActionType.Activity, data, 0, []));
  const [loading] = await app.db.getActionsFromIds([1003]);
  await app.store.dispatch(app.actions.start(loading!));
  await answer(new app.StringData('1234', false));
  await app.kill();

  let savedCount = 3;
  for (const fatalWrite of [2, 5, 9, 14, 20, 27]) {
    savedCount = Math.max(savedCount, await answerUntilKilled(phone, fatalWrite));
  }
  expect(savedCount).toBeGreaterThan(6);

  app = await start();
  await app.store.dispatch(app.actions.start(running().currentAction!));
  const { feedbacks } = running();
  expect(feedbacks.length).toBeGreaterThanOrEqual(savedCount);
  expect(feedbacks.map(({ feedbackId }) => feedbackId)).toEqual(feedbacks.map((_, index) => index));
  await app.store.dispatch(app.actions.closeQp(app.ActionType.Activity, 1));
  await app.kill();

  expect(services.switches.arrived.at(-1)?.url).toBe('/v1/actions/closequestionpath');
  // An answer that was reported but not yet saved is asked for and reported again.
  const reported = new Map<number, string>();
  for (const { body } of services.switches.arrived) {
    const { entryFeedbacks = [] } = body as { entryFeedbacks?: { feedbackId: number; value: string }[] };
    for (const { feedbackId, value } of entryFeedbacks) reported.set(feedbackId, value);
  }
  for (const { feedbackId, entryData } of feedbacks.slice(3)) {
    const { data, index } = entryData as { data?: number; index?: number };
    expect(reported.get(feedbackId)).toBe(String(data ?? index));
  }
}, 60_000);
