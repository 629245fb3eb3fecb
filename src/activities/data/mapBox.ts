import type { Coordinate } from '../../core/utils/getDistance';

/** The service that tells the address of a position. Its access token is a build setting. */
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
