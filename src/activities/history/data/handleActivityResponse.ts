import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import type { ActivityTrip, HistoryRequest, TripActivity, TripAsset, TripLocation } from '../ActivityTrip';
import { isStandstillState } from '../activityNames';
import { getActivityWithStatus } from '../getActivityWithStatus';
import { checkForActivityAddress } from './getAddress';
import { mergeActivityHistory } from './mergeActivityHistory';
import { updateActivityReducer } from './updateActivityReducer';

export interface HistoryAnswer {
  trips?: (ActivityTrip & { locations?: Omit<TripLocation, 'udId'>[] })[];
}

/** Merges an answer of the backend into the history in the state. `context` is that of the request. */
export function handleActivityResponse(
  answer: HistoryAnswer | null | undefined,
  context?: Partial<HistoryRequest>,
): void {
  const { dispatch, getState } = store;
  try {
    const trips = answer?.trips ?? [];
    const received = trips.flatMap(({ data }) => data ?? []);
    const locations = trips
      .flatMap((trip) => trip.locations ?? [])
      .map((location) => ({ ...location, udId: `${location.assetId}_${location.positionTime}` }));
    const shaped = getActivityWithStatus(received, locations);
    const byReceived = new Map(received.map((activity, index) => [activity, shaped[index] ?? activity]));
    const groups = trips.map(({ locations: _, ...trip }) => ({
      ...trip,
      data: (trip.data ?? []).map((activity) => byReceived.get(activity) ?? activity),
    }));

    const { activities } = getState();
    const { tripsLocations, activityGroup } = mergeActivityHistory(context, locations, groups, activities);
    updateActivityReducer(tripsLocations, activityGroup);
    // After a partial update the older trips, and so their vehicles, are still shown.
    const knownAssets = context?.isPartialUpdate ? activities.assets : [];
    const newAssets = trips.map(({ assetId, assetName }): TripAsset => ({ assetName, assetId }));
    dispatch(activityActionsV2.setAssetData(withoutRepeats([...knownAssets, ...newAssets])));
    findAddresses(shaped);
  } catch (error) {
    logger.error(LogFeatures.ACTIVITIESV2, 'handleActivityResponse | V2 | Exception ', failureText(error));
  }
  dispatch(activityActionsV2.setActivityLoader(false));
}

function findAddresses(activities: readonly TripActivity[]): void {
  const places = activities
    .filter(({ activityType }) => isStandstillState(activityType))
    .map(({ startPosition }) => ({ coordinates: startPosition }));
  checkForActivityAddress(withoutRepeats(places));
}

function withoutRepeats<Entry>(list: readonly Entry[]): Entry[] {
  return [...new Map(list.map((entry) => [JSON.stringify(entry), entry])).values()];
}
