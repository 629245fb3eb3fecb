import type { MapRegion } from '@/platform/map/mapTypes';

/** The numbers of maps and navigation apps in the settings. */
export const MAPPROVIDER = {
  OPENSTREETMAPS: 0,
  GOOGLE: 1,
  NOMAPS: 2,
  SYGIC: 3,
  SYGICTRUCK: 4,
  SYGICPROFESSIONAL: 5,
  WAZE: 6,
} as const;

/** The navigation app of a driver whose company has named none. */
export const mapConfig = {
  name: { value: 'Google Maps Navigation' },
  uri: { value: 'google.navigation:q=@@latitude_default@@,@@longitude_default@@' },
  package: { value: 'com.google.android.apps.maps' },
  action: { value: 'android.intent.action.VIEW' },
} as const;

export const DEFAULT_OPENSTREETMAPS_LIGHTMODE_URL = 'https://tile.openstreetmap.org/{z}/{x}/{y}.png';
export const DEFAULT_OPENSTREETMAPS_DARKMODE_URL = 'https://basemaps.cartocdn.com/dark_all/{z}/{x}/{y}.png';

/** The region of a map that has nothing to show. */
export const DEFAULT_REGION: MapRegion = {
  latitude: 50.868435,
  longitude: 2.892019,
  latitudeDelta: 0.006,
  longitudeDelta: 0.006,
};
