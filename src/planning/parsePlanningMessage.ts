import type { AppDispatch } from '@/core/store/storeTypes';
import type {
  PlanningDeleteMessage,
  PlanningInsertMessage,
  PlanningMessage,
  PlanningUpdateMessage,
} from './data/PlanningMessage';
import { planningActions } from './state/planningActions';
import { planningActionThunks } from './state/planningActionThunks';

export const planningPubnubMessageTypes = {
  PlanningInsert: 'PlanningV4',
  PlanningUpdate: 'PlanningUpdateItem',
  PlanningCancel: 'PlanningDelete',
  PlanningStatusUpdate: 'PlanningStatusUpdate',
} as const;

const { PlanningInsert, PlanningUpdate, PlanningCancel } = planningPubnubMessageTypes;

/**
 * Takes the office's messages about new, changed and withdrawn items. Does not wait until they are stored. Throws when
 * `items` is not a list.
 */
export function parsePlanningMessage(items: readonly PlanningMessage[] = [], dispatch: AppDispatch): void {
  const ofType = <Message extends PlanningMessage>(type: Message['Type']) =>
    items.filter((item): item is Message => item?.Type === type);
  const inserts = ofType<PlanningInsertMessage>(PlanningInsert);
  const updates = ofType<PlanningUpdateMessage>(PlanningUpdate);
  const withdrawals = ofType<PlanningDeleteMessage>(PlanningCancel);

  dispatch(planningActions.setGoToPlanningState(false));
  if (inserts.length > 0) void dispatch(planningActionThunks.setPlanningData(inserts));
  if (updates.length > 0) void dispatch(planningActionThunks.updatePlanning(updates));
  if (withdrawals.length > 0) void dispatch(planningActionThunks.cancelPlanning(withdrawals));
}
