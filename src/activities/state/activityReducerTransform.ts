import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { Activity } from '@/core/activity/Activity';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { rebuildActivity, type StoredActivity } from '../data/rebuildActivity';
import type { ActivityV1State } from './activityReducer';

/** Activities come back as `Activity` with real dates; what belonged to the last run does not come back. */
export const activityReducerTransform: SliceTransform<ActivityV1State> = {
  save: ({
    // An open database is nothing that can be saved.
    db: _,
    activityData,
    ...fields
  }) => ({
    ...fields,
    // As texts: the records change in place, and each minute the running activity has another one.
    oldestFirst: activityData.map((activity) => JSON.stringify(activity)).reverse(),
  }),

  load({ db: _, visiblePageId: _id, visiblePageName: _name, oldestFirst, ...stored }) {
    const range = getDateRange(DateRanges.last7days);
    const list = Array.isArray(oldestFirst)
      ? oldestFirst.map((text) => JSON.parse(text)).reverse()
      : // An earlier version saved the list as it was.
        (stored.activityData ?? []);
    const activities = (list as StoredActivity[]).map(rebuildActivity);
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

  largeFields: { oldestFirst: 20 },
};

function toActivity(stored: StoredActivity | null | undefined): Activity | undefined {
  return stored ? rebuildActivity(stored) : undefined;
}
