/**
 * A step of the driver counts at once, and is noted in a log. Each copy of the planning is completed with that log: a
 * copy that is late, or was made before the office heard of a step, would otherwise take the step back, and the driver
 * would report it a second time.
 */
import type { AppThunk } from '@/core/store/storeTypes';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { findPlace } from '@/planningstore/planningStatusPredicates';
import type { PlanningInsertMessage, SentPlanningItem } from '../data/PlanningMessage';
import type { UnheardStep } from '../data/planningSender';
import type { OwnStep } from './PlanningState';
import { planningActions } from './planningActions';

const { NonExisting, ReadByDriver, Started, Canceled } = PlanningStatus;

const keyOf = ({ level, planningId }: Pick<OwnStep, 'level' | 'planningId'>) => `${level} ${planningId}`;

/** Notes a new status. `last` is the former one, as far as the caller knows. */
export const noteStep =
  (
    level: PlanningLevels,
    planningId: number,
    last: PlanningStatus | undefined,
    status: PlanningStatus,
  ): AppThunk =>
  (dispatch, getState) => {
    // This status is not reported to the office.
    if (status === ReadByDriver) return;
    const { ownSteps, planningData } = getState().planning;
    const isSame = (step: OwnStep) => keyOf(step) === keyOf({ level, planningId });
    const earlier = ownSteps.find(isSame);
    const item =
      level === PlanningLevels.Trip
        ? planningData?.trips?.find(({ PlanningId }) => PlanningId === planningId)
        : findPlace(planningData, planningId);
    const shown = item?.Status;
    const known = [last, shown, earlier?.status].filter((one) => one !== undefined).map(Number);
    // An item that the driver has only read is still new for the office.
    const unread = known.includes(ReadByDriver) ? [NonExisting] : [];
    const before = [...new Set([...(earlier?.before ?? []), ...known, ...unread])];
    const others = ownSteps.filter((step) => !isSame(step));
    dispatch(planningActions.setOwnSteps([...others, { level, planningId, status, before }]));
  };

/**
 * The step after the office has sent a status of its item; nothing if the office's status replaces it. A status that
 * the item had before leaves a doubt: the copy may be older than the step.
 */
export function hearOffice(step: OwnStep, sent: PlanningStatus, isUnheard: boolean): OwnStep | undefined {
  const { status, before, doubt } = step;
  if (sent === Canceled) return undefined;
  if (isUnheard) return { ...step, before: [...new Set([...before, sent])], doubt: 'new' };
  if (sent === status) return { ...step, doubt: undefined };
  if (!before.includes(sent)) return undefined;
  return { ...step, doubt: doubt === 'asked' || doubt === 'repeated' ? 'repeated' : 'new' };
}

/**
 * The log once no more old copies come. The office is asked about doubtful steps, and a status that it then repeats
 * replaces the step.
 */
export const settle = (steps: readonly OwnStep[]): OwnStep[] =>
  steps
    .filter(({ doubt }) => doubt !== 'repeated')
    .map((step) => (step.doubt ? { ...step, doubt: 'asked' } : step));

/**
 * The log after a new sign-in. Earlier steps are known only from the queue, and the office may have heard of the start
 * of an item already.
 */
export function recallSteps(unheard: readonly UnheardStep[]): OwnStep[] {
  const last = new Map(unheard.map((step) => [keyOf(step), step]));
  return [...last.values()].map((step) => ({ ...step, before: [NonExisting, Started] }));
}

/**
 * Completes the copy with the driver's steps, and gives the log afterwards. `unheard`: the steps whose reports still
 * wait.
 */
export function completeCopy(
  messages: readonly PlanningInsertMessage[],
  steps: readonly OwnStep[],
  unheard: readonly UnheardStep[],
): [messages: readonly PlanningInsertMessage[], steps: readonly OwnStep[]] {
  const waiting = new Set(unheard.map(keyOf));
  const log = new Map(steps.map((step) => [keyOf(step), step]));
  const complete = (items: readonly SentPlanningItem[], level: PlanningLevels) =>
    items.map((item) => {
      const key = keyOf({ level, planningId: item.PlanningId });
      const step = log.get(key);
      if (!step) return item;
      const left = hearOffice(step, Number(item.Status), waiting.has(key));
      if (left) log.set(key, left);
      else log.delete(key);
      return left ? { ...item, Status: left.status } : item;
    });
  const completed = messages.map(({ Type, Message }) => ({
    Type,
    Message: {
      ...Message,
      Trips: complete(Message.Trips, PlanningLevels.Trip),
      Places: complete(Message.Places, PlanningLevels.Place),
    },
  }));
  return [completed, [...log.values()]];
}
