/**
 * A copy of the planning replaces the statuses of the device. But one that the office has sent just before it heard
 * of the driver's step would take that step back, and he would report it a second time.
 */
import type { AppThunk } from '@/core/store/storeTypes';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlanningInsertMessage, SentPlanningItem } from '../data/PlanningMessage';
import type { RecentStatus } from './PlanningState';
import { planningActions } from './planningActions';

/** Milliseconds for which a report and a copy may have crossed. Later the office's word counts again. */
const crossingTime = 300_000;

const isRecent = ({ time }: RecentStatus) => Math.abs(Date.now() - time) < crossingTime;

export const noteStatus =
  (level: PlanningLevels, planningId: number, status: PlanningStatus): AppThunk =>
  (dispatch, getState) => {
    // The office does not hear of that one.
    if (status === PlanningStatus.ReadByDriver) return;
    const recent = getState().planning.recentStatuses.filter(isRecent);
    dispatch(planningActions.setRecentStatuses([...recent, { level, planningId, status, time: Date.now() }]));
  };

/** What the office withdraws is withdrawn all the same. */
export function withRecentStatuses(
  messages: readonly PlanningInsertMessage[],
  statuses: readonly RecentStatus[],
): readonly PlanningInsertMessage[] {
  const recent = statuses.filter(isRecent);
  if (recent.length === 0) return messages;
  const correct = (items: readonly SentPlanningItem[], level: PlanningLevels) =>
    items.map((item) => {
      const own = recent.findLast((one) => one.level === level && one.planningId === item.PlanningId);
      return own && Number(item.Status) !== PlanningStatus.Canceled ? { ...item, Status: own.status } : item;
    });
  return messages.map(({ Type, Message }) => ({
    Type,
    Message: {
      ...Message,
      Trips: correct(Message.Trips, PlanningLevels.Trip),
      Places: correct(Message.Places, PlanningLevels.Place),
    },
  }));
}
