import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import type { Coordinate } from '@/core/utils/getDistance';
import type { PositionAddress } from './ActivityTrip';

/** The name of a vehicle in the history; nothing when the history has no trip of it. */
export function getAssetName(assetId?: string): string | undefined {
  if (!assetId) return '';
  try {
    return store.getState().activities.assets.find((asset) => asset.assetId === assetId)?.assetName;
  } catch (error) {
    logger.error(LogFeatures.ACTIVITIESV2, 'getAssetName | V2 | Exception ', failureText(error));
    return undefined;
  }
}

/** The known address of exactly this position. */
export function getActivityAddressFromReducer(position?: Coordinate | null): PositionAddress | null {
  return findAddress(store.getState().activities.address, position);
}

export function findAddress(
  addresses: readonly PositionAddress[],
  position?: Coordinate | null,
): PositionAddress | null {
  return (
    addresses.find(
      ({ latitude, longitude }) => latitude === position?.latitude && longitude === position?.longitude,
    ) ?? null
  );
}
