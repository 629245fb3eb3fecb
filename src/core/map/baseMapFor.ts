import type { Config } from '@/core/configuration/state/ConfigState';
import type { MapSources } from '@/core/environments/environments';
import type { BaseMap } from '@/platform/map/mapTypes';
import {
  DEFAULT_OPENSTREETMAPS_DARKMODE_URL,
  DEFAULT_OPENSTREETMAPS_LIGHTMODE_URL,
  MAPPROVIDER,
} from './mapConfig';

export type BaseMapSettings = Omit<Config['map'], 'currentRegion' | 'isUserDraggingMap'>;

/** For a deployment that names no styles: these are public and need no key. */
const publicStyles = {
  light: 'https://tiles.openfreemap.org/styles/liberty',
  dark: 'https://tiles.openfreemap.org/styles/dark',
};
const publicSatellite = {
  template: 'https://tiles.maps.eox.at/wmts/1.0.0/s2cloudless_3857/default/g/{z}/{y}/{x}.jpg',
  maxZoom: 14,
  attribution: 'Sentinel-2 cloudless by EOX (contains modified Copernicus Sentinel data 2016)',
};

/** OpenStreetMap is drawn from a tile server's pictures, every other provider with the deployment's vector style. */
export function baseMapFor(settings: BaseMapSettings, sources: MapSources = {}): BaseMap {
  const isDark = settings.colorMode === 'darkMode';
  const background = isDark ? '#212121' : '#f2efe9';
  if (settings.provider === MAPPROVIDER.OPENSTREETMAPS) {
    const template = isDark
      ? settings.sourceMapUrlDarkMode || sources.darkTiles || DEFAULT_OPENSTREETMAPS_DARKMODE_URL
      : settings.sourceMapUrlLightMode || sources.lightTiles || DEFAULT_OPENSTREETMAPS_LIGHTMODE_URL;
    const credit = template === DEFAULT_OPENSTREETMAPS_DARKMODE_URL ? ', © CARTO' : '';
    return {
      background,
      tiles: { template, maxZoom: 19, attribution: `© OpenStreetMap contributors${credit}` },
    };
  }
  if (settings.mapType === 'satellite') {
    const styleUrl = sources.satelliteStyle;
    return styleUrl ? { background, styleUrl } : { background, tiles: publicSatellite };
  }
  const styleUrl = isDark ? sources.darkStyle || publicStyles.dark : sources.lightStyle || publicStyles.light;
  return { background, styleUrl };
}
