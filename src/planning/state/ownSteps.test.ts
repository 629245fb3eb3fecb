import { expect, it } from 'vitest';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { hearOffice, settle } from './ownSteps';
import type { OwnStep } from './PlanningState';

const { NonExisting, Started, Finished, NotStarted, Canceled } = PlanningStatus;

const ended: OwnStep = {
  level: PlanningLevels.Trip,
  planningId: 1,
  status: Finished,
  before: [NonExisting, Started],
};

it.each<[string, (PlanningStatus | 'it is asked')[], boolean]>([
  ['has heard of it', [Finished], true],
  ['had not heard of it yet', [Started], true],
  ['had not heard of it, in two old copies', [NonExisting, Started], true],
  [
    'says so when it is asked, and sends an old copy later',
    [Started, 'it is asked', Finished, Started],
    true,
  ],
  ['is asked while an old copy is on its way', [Started, 'it is asked', Started], true],
  ['says the same whenever it is asked', [Started, 'it is asked', Started, 'it is asked', Started], false],
  ['gives the trip back', [NotStarted], false],
  ['withdraws the trip', [Canceled], false],
])('a trip that the driver has ended, and the office %s', (_, events, isEnded) => {
  const log = events.reduce<OwnStep[]>(
    (steps, event) =>
      event === 'it is asked' ? settle(steps) : steps.flatMap((step) => hearOffice(step, event, false) ?? []),
    [ended],
  );
  expect(log.map(({ status }) => status)).toEqual(isEnded ? [Finished] : []);
});

it('holds over every copy but a withdrawal while its report still waits', () => {
  for (const status of [NonExisting, Started, Finished, NotStarted]) {
    const step = hearOffice(ended, status, true);
    expect(step?.status).toBe(Finished);
    // The same copy can come again after the report has arrived.
    expect(hearOffice(step!, status, false)).toBeDefined();
  }
  expect(hearOffice(ended, Canceled, true)).toBeUndefined();
});
