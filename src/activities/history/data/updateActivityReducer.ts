import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { store } from '@/core/store/store';
import type { ActivityTrip, TripLocation } from '../ActivityTrip';
import { newestFirst } from '../getActivityWithStatus';

export function updateActivityReducer(locations: readonly TripLocation[], trips?: ActivityTrip[]): void {
  store.dispatch(activityActionsV2.setLastLocations(newestFirst(locations)));
  if (trips) store.dispatch(activityActionsV2.setActivityHistory(trips));
}
