/**
 * A copy of the planning replaces the statuses of the device. But one that the office has sent just before it heard
 * of the driver's step would take that step back, and he would report it a second time. Such a copy carries a status
 * that the item had before; with any other status the office answers the driver, and its word holds.
 */
import type { AppThunk } from '@/core/store/storeTypes';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlanningInsertMessage, SentPlanningItem } from '../data/PlanningMessage';
import type { PlanningTree } from '../data/PlanningTree';
import type { OwnStep } from './PlanningState';
import { planningActions } from './planningActions';

const { NonExisting, ReadByDriver, Canceled } = PlanningStatus;

const isOfItem =
  (level: PlanningLevels, planningId: number) =>
  (step: OwnStep): boolean =>
    step.level === level && step.planningId === planningId;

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
    const isSame = isOfItem(level, planningId);
    const earlier = ownSteps.find(isSame);
    const shown = findItem(planningData, level, planningId)?.Status;
    const known = [last, shown, earlier?.status].filter((one) => one !== undefined).map(Number);
    // What the driver has only read is still new at the office.
    const unread = known.includes(ReadByDriver) ? [NonExisting] : [];
    const before = [...new Set([...(earlier?.before ?? []), ...known, ...unread])];
    const others = ownSteps.filter((step) => !isSame(step));
    dispatch(planningActions.setOwnSteps([...others, { level, planningId, status, before }]));
  };

function findItem({ trips = [], places = [] }: PlanningTree = {}, level: PlanningLevels, planningId: number) {
  const items = level === PlanningLevels.Trip ? trips : [...trips.flatMap(({ Places }) => Places), ...places];
  return items.find(({ PlanningId }) => PlanningId === planningId);
}

/**
 * The copy as the device takes it, and the steps that are still open afterwards. What the office withdraws is withdrawn
 * all the same.
 */
export function compareWithOwnSteps(
  messages: readonly PlanningInsertMessage[],
  steps: readonly OwnStep[],
): [messages: readonly PlanningInsertMessage[], openSteps: readonly OwnStep[]] {
  if (steps.length === 0) return [messages, steps];
  const answered = new Set<OwnStep>();
  const doubted = new Set<OwnStep>();
  const correct = (items: readonly SentPlanningItem[], level: PlanningLevels) =>
    items.map((item) => {
      const step = steps.find(isOfItem(level, item.PlanningId));
      const status = Number(item.Status);
      if (!step) return item;
      if (status === Canceled || !step.before.includes(status)) {
        answered.add(step);
        return item;
      }
      if (status === step.status) return item;
      doubted.add(step);
      return { ...item, Status: step.status };
    });
  const corrected = messages.map(({ Type, Message }) => ({
    Type,
    Message: {
      ...Message,
      Trips: correct(Message.Trips, PlanningLevels.Trip),
      Places: correct(Message.Places, PlanningLevels.Place),
    },
  }));
  const open = steps.filter((step) => !answered.has(step));
  return [corrected, open.map((step) => (doubted.has(step) ? { ...step, isDoubted: true } : step))];
}
