import { ActionType } from 'questionpath';
import { expect, it } from 'vitest';
import { inTurn } from './inTurn';

it('steps of one kind wait for each other, also for one that fails; the other kind goes on', async () => {
  const done: string[] = [];
  let openGate = () => {};
  const gate = new Promise<void>((resolve) => {
    openGate = resolve;
  });
  const first = inTurn(ActionType.Activity, async () => {
    await gate;
    done.push('first');
    throw new Error('no backend');
  });
  const second = inTurn(ActionType.Activity, async () => done.push('second'));
  await inTurn(ActionType.Registration, async () => done.push('registration'));
  openGate();

  await expect(first).rejects.toThrow('no backend');
  await second;
  expect(done).toEqual(['registration', 'first', 'second']);
});
