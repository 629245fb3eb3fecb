import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { failureText } from '@/core/utils/failures';
import type { ActivityTrip, TripActivity, TripLocation } from './ActivityTrip';
import { getLocationDataByDateRange } from './getActivityWithStatus';

interface AssetRun<Entry> {
  assetId: string;
  data: Entry[];
}

/** Groups neighbouring entries of the same vehicle. For activities these groups are trips. */
export function sortByAssetId(
  list: readonly TripLocation[],
  kind: 'location',
): AssetRun<TripLocation>[] | undefined;
export function sortByAssetId(list: readonly TripActivity[], kind: string): ActivityTrip[] | undefined;
export function sortByAssetId(
  list: readonly (TripLocation | TripActivity)[],
  kind: string,
): AssetRun<TripLocation | TripActivity>[] | undefined {
  try {
    const runs: AssetRun<TripLocation | TripActivity>[] = [];
    for (const entry of list) {
      const run = runs.at(-1);
      if (run?.assetId === entry.assetId) run.data.push(entry);
      else runs.push({ assetId: entry.assetId, data: [entry] });
    }
    return kind === 'location' ? runs : (runs as AssetRun<TripActivity>[]).map(toTrip);
  } catch (error) {
    logger.error(LogFeatures.ACTIVITIESV2, ' sortByAssetId | exception | ', failureText(error));
    return undefined;
  }
}

function toTrip({ assetId, data }: AssetRun<TripActivity>): ActivityTrip {
  const startTime = data.at(-1)?.startTime ?? '';
  const endTime = data[0]?.endTime;
  return {
    assetId,
    data,
    startDate: new Date(startTime),
    endDate: endTime ? new Date(endTime) : endTime,
    tripId: `${assetId}_${startTime}`,
    assetName: '',
  };
}

/** The trips of a list of activities, each with its positions. */
export function mapActivityWithStatus(
  list: readonly (TripActivity & { assetName?: string })[],
  positions: readonly TripLocation[],
): (ActivityTrip & { locations: TripLocation[]; index: number })[] {
  try {
    return (sortByAssetId(list, 'activity') ?? []).map((trip, index) => ({
      ...trip,
      locations: getLocationDataByDateRange(positions, trip.startDate, trip.endDate, trip.assetId),
      index,
      assetName: list[0]?.assetName,
    }));
  } catch (error) {
    logger.error(LogFeatures.ACTIVITIESV2, ' mapActivityWithStatus | exception | ', failureText(error));
    return [];
  }
}

export function getIds(list: readonly { assetId: string }[]): { assetIds: { assetId: string }[] } {
  return { assetIds: list.map(({ assetId }) => ({ assetId })) };
}
