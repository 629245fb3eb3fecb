import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { getEventDetails, type RealTimeEventPayload } from '@/core/realtime/data/RealTimeEventData';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { activityFilterChoices, getFilterDateRange } from './activityFilterChoices';
import { getActivityGroupData } from './data/getActivityGroupData';
import { getAddress } from './data/getAddress';
import { handleRealTimeEvent } from './data/handleRealTimeEvent';
import {
  type ActivityEventDetails,
  formatEventForActivity,
  formatStatusResult,
  type PositionEventDetails,
} from './data/realTimeEntries';

const { pushEventType } = appConstants;

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

/** Events come late, twice and out of order. False without `held`, when the history is not loaded yet. */
const isLater = (time: string, held: string | undefined) => Date.parse(time) > Date.parse(held ?? '');

/** Handles a new position of the vehicle. */
export async function pushEventForPosition(event: RealTimeEventPayload): Promise<void> {
  try {
    logInfo(' RealTimeEvents | position | ');
    const { details, detailsHeader } = getEventDetails<PositionEventDetails>(event);
    const { timestamp, lat, lon } = details;
    const { assetId } = detailsHeader;
    if (!Number.isFinite(lat) || !Number.isFinite(lon)) throw new Error('The event has no position');
    const [newest] = store.getState().activities.tripsLocations;
    if (!isLater(timestamp, newest?.positionTime) || lat === 0 || lon === 0 || !assetId) return;
    await handleRealTimeEvent(formatStatusResult(details, { assetId }), pushEventType.positions);
  } catch (error) {
    logInfo('RealTimeEvents | exception | pushEventForPosition |', failureText(error));
  }
}

/** Handles a new activity of the driver or the vehicle. */
export async function pushEventForActivityChanged(event: RealTimeEventPayload): Promise<void> {
  try {
    logInfo(' RealTimeEvents  | activityChanged | ');
    const { details, detailsHeader } = getEventDetails<ActivityEventDetails & { assetName?: string }>(event);
    const { assetId } = detailsHeader;
    if (!assetId) throw new Error('The event names no vehicle');
    const newest = store.getState().activities.activityGroup[0]?.data[0];
    if (!isLater(details.activity.startTime, newest?.startTime)) return;
    const entry = formatEventForActivity(details, { assetId });
    await handleRealTimeEvent(entry, pushEventType.activity, details.assetName);
    void getAddress(details.position);
  } catch (error) {
    logInfo('RealTimeEvents | exception | pushEventForActivityChanged | ', failureText(error));
  }
}

/**
 * Handles a correction of the history by the office. Fetches the corrected part again if it lies in the chosen period.
 */
export async function pushEventForActivityUpdate(event: RealTimeEventPayload): Promise<void> {
  try {
    logInfo(' RealTimeEvents  | activityUpdate | ');
    const { details, detailsHeader } = getEventDetails<{ from: string; until: string }>(event);
    const { activities, auth, linkVehicleReducer } = store.getState();
    const assetId = (linkVehicleReducer.selectedVehicle || undefined)?.assetId;
    const isOwn = String(detailsHeader.driverId) === auth.driverId;
    if (!assetId || detailsHeader.assetId !== assetId || !isOwn) {
      logInfo('RealTimeEvents | activityUpdate | ignored, for another driver or vehicle: ', detailsHeader);
      return;
    }
    const { filterIndex, filterCustomRange, activityGroup } = activities;
    const period =
      filterIndex === activityFilterChoices.CUSTOM_RANGE
        ? filterCustomRange
        : getFilterDateRange(filterIndex);
    if (!period?.startTime || !period.endTime) return;

    // The activity during which the corrected part begins has changed, too.
    const reached = activityGroup
      .flatMap(({ data }) => data)
      .find(({ startTime }) => startTime <= details.from);
    const from = reached ? new Date(Date.parse(reached.startTime) + 1).toISOString() : details.from;
    const { until } = details;
    if (new Date(period.startTime) < new Date(until) && new Date(period.endTime) > new Date(from)) {
      await getActivityGroupData(undefined, false, { from, until });
    }
  } catch (error) {
    logInfo('RealTimeEvents | exception | pushEventForActivityUpdate | ', failureText(error));
  }
}
