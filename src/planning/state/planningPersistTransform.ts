import { applyObjectPatch } from 'component-kit/utils/applyObjectPatch';
import type { Action } from 'questionpath';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { rebuildAction } from '@/questionpath/persistence/rebuildAction';
import type { PlanningState } from './PlanningState';
import { initialState } from './PlanningState';

/** Restores the running action as an `Action`. The empty record that stands for none stays as it is. */
export const planningPersistTransform: SliceTransform<PlanningState> = {
  // A day's planning can have megabytes, and a step of the driver changes only one trip of it.
  largeFields: {
    'planningData.trips': 1,
    'planningData.places': 10,
    item: 1,
    'tripId.tripNavigationDetails.tripItem': 1,
  },

  save: (planning) => ({ ...planning }),

  load(stored) {
    // An earlier version of the app has saved fewer fields.
    const saved = applyObjectPatch(initialState, stored);
    const planning: PlanningState = {
      ...saved,
      // Downloads and questions have ended with the app.
      loader: false,
      planningDocument: { ...saved.planningDocument, inProgress: {} },
      planningQPDialogVisible: false,
      relatedActivitiesBSVisible: false,
      relatedActivityList: [],
      tripConfigPopUpVisibility: false,
    };
    const { currentActivity } = planning;
    if (Object.keys(currentActivity).length === 0) return planning;
    return { ...planning, currentActivity: rebuildAction(currentActivity as Action) };
  },
};
