import { applyObjectPatch } from 'component-kit/utils/applyObjectPatch';
import type { Action } from 'questionpath';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { rebuildAction } from '@/questionpath/persistence/rebuildAction';
import type { PlanningState } from './PlanningState';
import { initialState } from './PlanningState';

/** The running action comes back as an `Action`; the empty record that stands for none stays what it is. */
export const planningTransform: SliceTransform<PlanningState> = {
  save: (planning) => ({ ...planning }),

  load(stored) {
    // An older app has saved fewer fields. Whatever was being loaded ended with the app.
    const planning: PlanningState = { ...applyObjectPatch(initialState, stored), loader: false };
    const { currentActivity } = planning;
    if (Object.keys(currentActivity).length === 0) return planning;
    return { ...planning, currentActivity: rebuildAction(currentActivity as Action) };
  },
};
