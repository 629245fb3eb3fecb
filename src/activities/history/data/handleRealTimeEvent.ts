import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import type { ActivityTrip, TripActivity, TripLocation } from '../ActivityTrip';
import { getLocationDataByDateRange, newestFirst } from '../getActivityWithStatus';
import { updateActivityReducer } from './updateActivityReducer';

const { pushEventType, YESTERDAY_INDEX_VALUE } = appConstants;

/** The period that the history shows at first, the only one that new activities join. */
const defaultFilter = 0;

type Arrival =
  | [entry: TripActivity, kind: typeof pushEventType.activity, assetName?: string]
  | [entry: TripLocation, kind: typeof pushEventType.positions, assetName?: string];

const isOpen = ({ endTime }: Partial<TripActivity>) => endTime === null || endTime === '';

/** Adds one activity or one position to the history in the state. Never rejects. */
export async function handleRealTimeEvent(...[entry, kind, assetName = '']: Arrival): Promise<void> {
  try {
    const { activityGroup, tripsLocations, filterIndex } = store.getState().activities;
    if (kind === pushEventType.positions) {
      const isOnView = activityGroup[0]?.assetId === entry.assetId && filterIndex !== YESTERDAY_INDEX_VALUE;
      const trips = isOnView ? withPosition(activityGroup, entry) : activityGroup;
      updateActivityReducer([entry, ...tripsLocations], trips);
    } else if (filterIndex === defaultFilter) {
      const { startTime, endTime, assetId } = entry;
      const coordinates = getLocationDataByDateRange(tripsLocations, startTime, endTime, assetId);
      updateActivityReducer(
        tripsLocations,
        withActivity(activityGroup, { ...entry, coordinates }, assetName),
      );
    } else {
      updateActivityReducer(tripsLocations, activityGroup);
    }
  } catch (error) {
    logger.info(
      LogFeatures.ACTIVITIESV2,
      `RealTimeEvents | exception | handleRealTimeEvent | event type: ${kind}  `,
      failureText(error),
    );
  }
}

function withPosition(trips: readonly ActivityTrip[], position: TripLocation): ActivityTrip[] {
  const { activityDetails } = store.getState().activities;
  const isDriveOnMap = isOpen(activityDetails) && activityDetails.activityType === 'driving';
  const extend = (activity: TripActivity): TripActivity => {
    const coordinates = [position, ...(activity.coordinates ?? [])];
    return { ...activity, coordinates: isDriveOnMap ? newestFirst(coordinates) : coordinates };
  };
  return changeRunningTrip(trips, (trip) => ({
    ...trip,
    data: trip.data.map((activity, index) => (index === 0 || isOpen(activity) ? extend(activity) : activity)),
  }));
}

function withActivity(
  trips: readonly ActivityTrip[],
  entry: TripActivity,
  assetName: string,
): ActivityTrip[] {
  const { assetId, startTime, startMileage, startPosition, udId } = entry;
  if (trips[0]?.assetId !== assetId) {
    const tripId = udId ?? undefined;
    return [{ assetId, assetName, data: [entry], endDate: null, startDate: startTime, tripId }, ...trips];
  }
  const close = (activity: TripActivity): TripActivity => {
    const closed = { ...activity, endTime: startTime, endMileage: startMileage, endPosition: startPosition };
    const { activityDetails, isActivityDetailsOpen } = store.getState().activities;
    if (isOpen(activityDetails)) {
      store.dispatch(activityActionsV2.setActivityDetails(closed, isActivityDetailsOpen));
    }
    return closed;
  };
  const closedTrips = trips.map((trip) =>
    trip.assetId === assetId && trip.data.some(isOpen)
      ? { ...trip, data: trip.data.map((activity) => (isOpen(activity) ? close(activity) : activity)) }
      : trip,
  );
  return changeRunningTrip(closedTrips, (trip) => ({
    ...trip,
    data: [entry, ...trip.data],
    endDate: entry.endTime,
  }));
}

/** Changes only the newest trip: an earlier one with the same vehicle must stay as it is. */
const changeRunningTrip = (trips: readonly ActivityTrip[], change: (trip: ActivityTrip) => ActivityTrip) =>
  trips.map((trip, index) => (index === 0 ? change(trip) : trip));
