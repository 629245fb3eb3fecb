import { failureText } from '../../core/bff/failureText';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import { store } from '../../core/store/store';
import type { Coordinate } from '../../core/utils/getDistance';
import { getUrl, mapBox } from '../data/mapBox';
import { activityActionsV2 } from '../state/activityActionsV2';
import { isPositionValid } from './isPositionValid';
import { findAddress } from './knownPlaces';

interface GeocodingAnswer {
  /** The position that was asked for, longitude first. */
  query: [longitude: number, latitude: number];
  features: { place_name?: string }[];
}

/** Finds the address of a position and keeps it for the screens. Without the service's token nothing is asked. */
export async function getAddress(position: Coordinate): Promise<void> {
  if (!position.longitude || !position.latitude || !mapBox.accessToken) return;
  try {
    const response = await fetch(getUrl(position), mapBox.methodTypes);
    const { query, features }: GeocodingAnswer = await response.json();
    const [longitude, latitude] = query;
    const address = features[0]?.place_name;
    store.dispatch(activityActionsV2.setLocationAddress([{ latitude, longitude, address }]));
  } catch (error) {
    // Some failures name the address of the request, which holds the token.
    const reason = failureText(error).replaceAll(mapBox.accessToken, '...');
    logger.error(LogFeatures.ACTIVITIESV2, 'getAddress | Exception ', reason);
  }
}

/** Asks for the addresses that are still missing. */
export function checkForActivityAddress(
  places: readonly { coordinates?: Partial<Coordinate> | null }[],
): void {
  const { address } = store.getState().activities;
  for (const { coordinates } of places) {
    if (isPositionValid(coordinates) && !findAddress(address, coordinates)) void getAddress(coordinates);
  }
}
