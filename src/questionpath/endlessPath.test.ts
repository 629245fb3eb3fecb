import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { InstructionType } from 'questionpath';
import { expect, it, onTestFinished, vi } from 'vitest';
import { InstructionSetWriter, intBuffer, pack } from '~/services/instructionsets/InstructionSetWriter';
import { startApp } from './testing/startApp';

const { AlphaNumeric, Choice, SetNumber } = InstructionType;

/** Its first action answers a choice from a buffer, again and again; its second one is sound. */
function setWithEndlessPath() {
  const set = new InstructionSetWriter(10);
  const TextID = set.text('Order', 'Order', 'Auftrag', 'Zlecenie');
  const fill = set.entry(SetNumber, 0, { Value: 0, Destination: intBuffer(1) });
  const loop = set.entry(Choice, TextID, {
    RecursiveLoop: true,
    AutoSelect: true,
    DisplayFromStorage: intBuffer(1),
    Choice: { TextID, ExitRecursiveLoop: false },
  });
  set.action({ ActionID: 1001, TextID, ID: set.pathOfAction([fill, loop]) });
  set.action({ ActionID: 1002, TextID, ID: set.pathOfAction([set.entry(AlphaNumeric, TextID)]) });
  return { packed: pack(set.toXml()), loopId: loop.ID };
}

it('a path that never comes to a question is given up, the log names its entry, and the next action runs', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'corvanta-endless-'));
  const app = await startApp({ folder, backendUrl: 'http://localhost', generation: 'v1' });
  onTestFinished(async () => {
    await app.kill();
    rmSync(folder, { recursive: true, force: true });
  });
  // `sendMessage` is replaced: the queue would take minutes for the reports of ten thousand answers.
  const send = vi.spyOn(app.BFFClient, 'sendMessage').mockResolvedValue(undefined as never);
  const error = vi.spyOn((await import('@/core/logging/logger')).logger, 'error');
  const { packed, loopId } = setWithEndlessPath();

  await app.store.dispatch(app.actions.decodeIs(10, packed));
  expect(send.mock.lastCall?.[0].body).toContain('UpdateDone');

  const [endless, sound] = await app.db.getAllActions();
  await app.store.dispatch(app.actions.start(endless!));
  expect(app.state().activities.loadingState).toBe('qpNotFound');
  expect(error.mock.calls.join()).toContain(`never comes to a question: entry ${loopId} `);

  await app.store.dispatch(app.actions.start(sound!));
  expect(app.questionText()).toBe('Order');
});
