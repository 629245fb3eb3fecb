import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import type { Coordinate } from '@/core/utils/getDistance';
import { findAddress } from '../knownPlaces';

/** The service that finds the address of a position. Its access token is a build setting. */
export const mapBox = {
  baseUrl: `${process.env.EXPO_PUBLIC_GEOCODING_URL || 'https://api.mapbox.com'}/geocoding/v5/mapbox.places/`,
  accessToken: process.env.EXPO_PUBLIC_GEOCODING_TOKEN || '',
  methodTypes: {
    method: 'GET',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
  },
} as const;

export function getUrl({ longitude, latitude }: Coordinate): string {
  return `${mapBox.baseUrl}${longitude},${latitude}.json?access_token=${mapBox.accessToken}`;
}

interface GeocodingAnswer {
  /** The position that was asked for, longitude first. */
  query: [longitude: number, latitude: number];
  features: { place_name?: string }[];
}

/** Finds the address of a position and keeps it in the state. Does nothing without an access token. */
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

/** Finds the addresses of those positions that have none yet. */
export function checkForActivityAddress(
  places: readonly { coordinates?: Partial<Coordinate> | null }[],
): void {
  const { address } = store.getState().activities;
  for (const { coordinates } of places) {
    if (isPositionValid(coordinates) && !findAddress(address, coordinates)) void getAddress(coordinates);
  }
}

/** Whether the position is a real one: a unit without reception reports 0, 0. */
export function isPositionValid(position?: Partial<Coordinate> | null): position is Coordinate {
  const { latitude, longitude } = position ?? {};
  if (latitude === undefined || latitude === null || longitude === undefined || longitude === null) {
    return false;
  }
  return (latitude !== 0 || longitude !== 0) && Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180;
}
