import { expect, it } from 'vitest';
import { checkActionStatus } from './actionRules';
import type { ILegStatus } from './data/scheduleRecords';
import { action, mission } from './testing/sampleLegs';

const stop = (status: ILegStatus, ...work: ILegStatus[]) =>
  mission(
    'm',
    work.map((one, index) => action(String(index), { status: one })),
    { status },
  );

it.each([
  ['the first activity', 'pending', undefined, stop('created', 'created'), 0, false],
  ['any activity of a trip that has not begun', 'created', undefined, stop('created', 'created'), 0, true],
  [
    'the second while the first is under way',
    'pending',
    undefined,
    stop('pending', 'pending', 'created'),
    1,
    true,
  ],
  ['the second after the first', 'pending', undefined, stop('pending', 'finished', 'created'), 1, false],
  ['a finished one', 'pending', undefined, stop('pending', 'finished', 'created'), 0, true],
  ['one after an open stop', 'pending', stop('created', 'created'), stop('created', 'created'), 0, true],
  [
    'one after a stop that the office has closed',
    'pending',
    stop('finished', 'created'),
    stop('created', 'created'),
    0,
    false,
  ],
  [
    'one that he has begun, after a new stop',
    'pending',
    stop('created', 'created'),
    stop('pending', 'pending'),
    0,
    false,
  ],
] as const)('%s of a trip that is %s', (_name, legStatus, before, its, index, isBlocked) => {
  const { status } = its.actions![index]!;
  expect(checkActionStatus(1, index, status, its, before, legStatus)).toBe(isBlocked);
});
