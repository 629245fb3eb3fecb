/**
 * What the driver does counts at once, and stays in a log. Each copy of the planning is read with that log over it: one
 * that the office has made before it heard of a step, or that comes late, would take the step back, and he would report
 * it a second time.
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

/** `last` is the status that the item had, as far as the caller knows. */
export const noteStep =
  (
    level: PlanningLevels,
    planningId: number,
    last: PlanningStatus | undefined,
    status: PlanningStatus,
  ): AppThunk =>
  (dispatch, getState) => {
    // The office does not hear of that one.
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
    // What the driver has only read is still new at the office.
    const unread = known.includes(ReadByDriver) ? [NonExisting] : [];
    const before = [...new Set([...(earlier?.before ?? []), ...known, ...unread])];
    const others = ownSteps.filter((step) => !isSame(step));
    dispatch(planningActions.setOwnSteps([...others, { level, planningId, status, before }]));
  };

/**
 * What is left of a step after the office has sent a status of its item; nothing when the office's word holds. A status
 * that the item had before is doubtful: the copy may be older than the step.
 */
export function hearOffice(step: OwnStep, sent: PlanningStatus, isUnheard: boolean): OwnStep | undefined {
  const { status, before, doubt } = step;
  if (sent === Canceled) return undefined;
  if (isUnheard) return { ...step, before: [...new Set([...before, sent])], doubt: 'new' };
  if (sent === status) return { ...step, doubt: undefined };
  if (!before.includes(sent)) return undefined;
  return { ...step, doubt: doubt === 'asked' || doubt === 'repeated' ? 'repeated' : 'new' };
}

/** The log once no more old copies come. The office is asked about doubtful steps, and what it then says again holds. */
export const settle = (steps: readonly OwnStep[]): OwnStep[] =>
  steps
    .filter(({ doubt }) => doubt !== 'repeated')
    .map((step) => (step.doubt ? { ...step, doubt: 'asked' } : step));

/**
 * The log of a driver who has signed in anew. Of what he did before, only the queue still knows, and it may have told the
 * office of the start already.
 */
export function recallSteps(unheard: readonly UnheardStep[]): OwnStep[] {
  const last = new Map(unheard.map((step) => [keyOf(step), step]));
  return [...last.values()].map((step) => ({ ...step, before: [NonExisting, Started] }));
}

/** The copy as the device takes it, and the log afterwards. `unheard` are the steps whose reports still wait. */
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
