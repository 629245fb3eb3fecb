import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { Activity } from '@/core/activity/Activity';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { rebuildActivity, type StoredActivity } from '../data/rebuildActivity';
import type { ActivityV1State } from './activityReducer';

/** Restores activities as instances of `Activity`. Fields that belong to one run of the app are not restored. */
export const activityReducerTransform: SliceTransform<ActivityV1State> = {
  save: ({
    // An open database cannot be saved.
    db: _,
    activityData,
    ...fields
  }) => ({
    ...fields,
    // As texts, so that only changed ones are written: the records change in place, and that of the running activity is
    // replaced every minute.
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
      // Drops older activities: for a driver who never signs out the list would only grow.
      activityData: activities.filter((activity) => activity.inRange(range)),
      selectedActivityDateRange: range,
    };
  },

  largeFields: { oldestFirst: 20 },
};

function toActivity(stored: StoredActivity | null | undefined): Activity | undefined {
  return stored ? rebuildActivity(stored) : undefined;
}
