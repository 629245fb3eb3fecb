import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { Activity } from '@/core/activity/Activity';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { rebuildActivity, type StoredActivity } from '../data/rebuildActivity';
import type { ActivityV1State } from './activityReducer';

/** Activities come back as `Activity` with real dates; what belonged to the last run does not come back. */
export const activityReducerTransform: SliceTransform<ActivityV1State> = {
  // An open database is nothing that can be saved.
  save: ({ db: _, ...fields }) => fields,

  load({ db: _, visiblePageId: _id, visiblePageName: _name, ...stored }) {
    const range = getDateRange(DateRanges.last7days);
    const activities = ((stored.activityData ?? []) as unknown as StoredActivity[]).map(rebuildActivity);
    return {
      ...(stored as unknown as ActivityV1State),
      loadingState: 'init',
      currentActivity: toActivity(stored.currentActivity as StoredActivity | undefined),
      selectedActivity: toActivity(stored.selectedActivity as StoredActivity | undefined),
      // A driver who never signs out would carry all that he has ever done through every start.
      activityData: activities.filter((activity) => activity.inRange(range)),
      selectedActivityDateRange: range,
    };
  },
};

function toActivity(stored: StoredActivity | null | undefined): Activity | undefined {
  return stored ? rebuildActivity(stored) : undefined;
}
