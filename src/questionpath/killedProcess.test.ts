import { spawn } from 'node:child_process';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import type { EntryData } from 'questionpath';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { bundleForNode } from '~/scripts/lib/bundleForNode.mjs';
import { readAnswers } from '~/services/readAnswers';
import { type RunningServices, startServices } from '~/services/startServices';
import { startApp } from './testing/startApp';

let services: RunningServices;
let folder: string;
beforeAll(async () => {
  services = await startServices();
  folder = mkdtempSync(join(tmpdir(), 'corvanta-killed-'));
  const scripts = ['answerUntilKilled', 'workUntilKilled'];
  await bundleForNode(
    scripts.map((name) => join(import.meta.dirname, `testing/${name}.ts`)),
    folder,
  );
});
afterAll(async () => {
  await services.stop();
  rmSync(folder, { recursive: true, force: true });
});

/** The lines that the process printed before it was killed. */
async function runUntilKilled(script: string, phone: string, fatalWrite: number): Promise<string[]> {
  const app = spawn(process.execPath, [join(folder, `${script}.mjs`), services.url, String(fatalWrite)], {
    env: { ...process.env, CORVANTA_DATA_DIR: phone },
  });
  const [printed, errors, signal] = await Promise.all([
    text(app.stdout),
    text(app.stderr),
    new Promise((resolve) => app.on('exit', (_code, name) => resolve(name))),
  ]);
  expect(signal, errors).toBe('SIGKILL');
  return printed.split('\n').filter(Boolean);
}

it('the office and the phone agree on every start, answer and end, at whichever write the app is ended', async () => {
  const phone = join(folder, 'refuelling');
  const start = () => startApp({ folder: phone, backendUrl: services.url, generation: 'v1' });
  let app = await start();
  await app.store.dispatch(app.actions.start((await app.db.getActionsFromIds([1001]))[0]!));
  await app.kill();
  const shown: string[][] = [];
  // Each run continues from the end of the last one, so the app is killed during every kind of step, at many of its
  // writes.
  for (let fatalWrite = 1; fatalWrite <= 86; fatalWrite += 3) {
    for (const line of await runUntilKilled('workUntilKilled', phone, fatalWrite))
      shown.push(line.split(' '));
  }
  app = await start();
  await app.store.dispatch(app.actions.finishInterruptedSteps());
  const open = app.state().activities;
  await app.kill();

  const reports = services.switches.arrived.map(({ url, body }) => ({ url, ...(body as ReportOfPath) }));
  const about = (url: string, time?: string) =>
    reports.filter((report) => report.url.endsWith(url) && report.action?.creationTimestamp === time);
  const starts = about('/actions').map(({ actionId, creationTimestamp }) => ({
    actionId,
    time: creationTimestamp,
    answers: about('feedback', creationTimestamp).flatMap(({ entryFeedbacks }) =>
      entryFeedbacks.map(({ feedbackId }) => feedbackId),
    ),
    closings: about('closequestionpath', creationTimestamp).length,
  }));
  expect(starts.length).toBeGreaterThan(10);
  expect(starts).toEqual(
    starts.map(({ time }, index) => {
      // The workflow for refuelling has seven entries and names driving as the next action, which has no workflow.
      if (index % 2 === 0) return { actionId: '1001', time, answers: [], closings: 0 };
      const isOpen = time === open.currentActionTime?.toISOString();
      const answers = [...Array(isOpen ? open.feedbacks.length : 7).keys()];
      return { actionId: '1005', time, answers, closings: isOpen ? 0 : 1 };
    }),
  );
  // The driver sees each workflow only go forward: he is never asked again for an answer that he has seen accepted.
  expect(starts.map(({ time }) => time)).toEqual(expect.arrayContaining(shown.map(([time]) => time)));
  expect(shown).toEqual(shown.toSorted());
  services.switches.reset();
});

interface ReportOfPath {
  actionId?: string;
  creationTimestamp?: string;
  action?: { creationTimestamp: string };
  entryFeedbacks: { feedbackId: number }[];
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
  for (const fatalWrite of [2, 5, 9, 14, 20, 27, 35]) {
    const saved = await runUntilKilled('answerUntilKilled', phone, fatalWrite);
    savedCount = Math.max(savedCount, Number(saved.at(-1) ?? 0));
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
  const reported = new Map<number, string>();
  for (const { body } of services.switches.arrived) {
    const { entryFeedbacks = [] } = body as { entryFeedbacks?: { feedbackId: number; value: string }[] };
    for (const { feedbackId, value } of entryFeedbacks) reported.set(feedbackId, value);
  }
  for (const { feedbackId, entryData } of feedbacks.slice(3)) {
    const { data, index } = entryData as { data?: number; index?: number };
    expect(reported.get(feedbackId)).toBe(String(data ?? index));
  }
});

const officeAnswers = () => readAnswers(services.switches.arrived);

it('a changed answer leaves no answers on the phone that the office does not have', async () => {
  const phone = join(folder, 'changing');
  const start = (path: string) => startApp({ folder: path, backendUrl: services.url, generation: 'v2' });
  const app = await start(phone);
  const { Activity } = app.ActionType;
  const answer = (data: EntryData, { store, actions } = app) =>
    store.dispatch(actions.answerQuestion(Activity, data, 0, []));
  app.BFFClient.setConnectionState('NO_NETWORK_CONNECTION');
  const loading = (await app.db.getAllActions()).find(({ englishName }) => englishName === 'Load')!;
  await app.store.dispatch(app.actions.start(loading));
  await answer(new app.StringData('1234', false));
  await answer(new app.SelectedChoice(0, false));
  await answer(new app.IntNumericData(12, false));
  await answer(new app.SelectedChoice(2, false));
  const amount = app.state().activities.feedbacks[4]!;
  await app.store.dispatch(app.actions.editQuestion(Activity, amount));
  await app.persistor.flush();

  /** Copies of the phone's storage, as an app leaves it that is ended right before or after a report. */
  const leftPhones: string[] = [];
  const leavePhone = () => {
    leftPhones.push(`${phone}-${leftPhones.length}`);
    cpSync(phone, leftPhones.at(-1)!, { recursive: true });
  };
  const sendMessage = app.BFFClient.sendMessage.bind(app.BFFClient);
  vi.spyOn(app.BFFClient, 'sendMessage').mockImplementation(async (message) => {
    if (leftPhones.length === 0) leavePhone();
    await sendMessage(message).catch(() => undefined);
    leavePhone();
    return undefined;
  });
  await answer(new app.IntNumericData(15, false));
  expect(leftPhones.length).toBeGreaterThan(2);

  for (const left of leftPhones) {
    services.switches.reset();
    const next = await start(left);
    await next.kill();
    const shown = next.state().activities.feedbacks.map(({ feedbackId }) => feedbackId);
    expect([...officeAnswers().keys()]).toEqual(expect.arrayContaining(shown));

    await next.store.dispatch(next.actions.start(next.state().activities.currentAction!));
    expect(next.questionText()).toBe('How many?');
    const offered = next.state().activities.currentFeedback!.entryData;
    expect(offered).toMatchObject({ data: 15 });
    await answer(offered, next);
    await next.kill();
    const { feedbacks } = next.state().activities;
    const answers = officeAnswers();
    expect([...answers.keys()].sort()).toEqual(feedbacks.map(({ feedbackId }) => feedbackId));
    expect(answers.get(amount.feedbackId)).toEqual({ value: '15' });
  }
});

it('a look back at the first question loses no later answer, whenever the system ends the app', async () => {
  const phone = join(folder, 'looking-back');
  const start = (path: string) => startApp({ folder: path, backendUrl: services.url, generation: 'v1' });
  const app = await start(phone);
  const { Activity } = app.ActionType;
  const answer = (data: EntryData) => app.store.dispatch(app.actions.answerQuestion(Activity, data, 0, []));
  const [loading] = await app.db.getActionsFromIds([1003]);
  await app.store.dispatch(app.actions.start(loading!));
  const orderNumber = new app.StringData('1234', false);
  for (const data of [orderNumber, new app.SelectedChoice(0, false), new app.IntNumericData(12, false)]) {
    await answer(data);
  }
  const { feedbacks } = app.state().activities;
  const first = feedbacks.find(({ entryData }) => entryData.equals(orderNumber))!;
  await app.store.dispatch(app.actions.editQuestion(Activity, first));
  vi.spyOn(app.BFFClient, 'sendMessage').mockImplementationOnce(async () => {
    cpSync(phone, `${phone}-ended`, { recursive: true });
    return undefined;
  });
  await answer(orderNumber);

  const next = await start(`${phone}-ended`);
  await next.store.dispatch(next.actions.finishInterruptedSteps());
  await next.store.dispatch(next.actions.start(next.state().activities.currentAction!));
  await next.store.dispatch(next.actions.undoRewind(Activity));
  expect(next.state().activities.feedbacks.map(({ feedbackId }) => feedbackId)).toEqual(
    feedbacks.map(({ feedbackId }) => feedbackId),
  );
});

it('answers that the driver has seen accepted are not asked for again, also when other work was still being saved', async () => {
  const phone = join(folder, 'busy');
  const start = (path: string) => startApp({ folder: path, backendUrl: services.url, generation: 'v1' });
  const app = await start(phone);
  const { steps } = await import('@/core/store/saving/steps');
  const [loading] = await app.db.getActionsFromIds([1003]);
  await app.store.dispatch(app.actions.start(loading!));
  const otherWork = Promise.withResolvers<void>();
  const other = steps.take(() => otherWork.promise);
  for (const answer of [new app.StringData('1234', false), new app.SelectedChoice(0, false)]) {
    await app.store.dispatch(app.actions.answerQuestion(app.ActionType.Activity, answer, 0, []));
  }
  expect(app.questionText()).toBe('How many?');
  cpSync(phone, `${phone}-ended`, { recursive: true });
  otherWork.resolve();
  await other;

  const next = await start(`${phone}-ended`);
  await next.store.dispatch(next.actions.finishInterruptedSteps());
  await next.store.dispatch(next.actions.start(next.state().activities.currentAction!));
  expect(next.questionText()).toBe('How many?');
});
