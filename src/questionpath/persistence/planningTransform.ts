import type { Action } from 'questionpath';
import type { SliceTransform } from '../../core/store/SliceTransform';
import type { PlanningState } from '../../planning/state/PlanningState';
import { rebuildAction } from './rebuildAction';

/** The running action comes back as an `Action`; the empty record that stands for none stays what it is. */
export const planningTransform: SliceTransform<PlanningState> = {
  save: (planning) => ({ ...planning }),

  load(stored) {
    const planning = stored as unknown as PlanningState;
    const { currentActivity } = planning;
    if (!currentActivity || Object.keys(currentActivity).length === 0) return planning;
    return { ...planning, currentActivity: rebuildAction(currentActivity as Action) };
  },
};
