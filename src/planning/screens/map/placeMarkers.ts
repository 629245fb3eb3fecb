import { DEFAULT_REGION } from '@/core/map/mapConfig';
import type { PlaceTreeItem } from '@/planning/data/PlanningTree';
import type { PlanningProgress } from '@/planning/state/PlanningState';
import {
  isPlaceCompleted,
  isPlaceInProgress,
  isTripCompleted,
} from '@/planningstore/planningStatusPredicates';
import type { MapRegion } from '@/platform/map/mapTypes';

export interface MapPoint {
  /** The position of the place in its list; `noPlace` for the driver. */
  id: number;
  lat: number;
  lon: number;
}

export interface PlaceMarker extends MapPoint {
  planId: number;
  parentId?: number;
  isBusy?: boolean;
  isCompleted?: boolean;
}

/** As a selection, this means all places. As the id of a point, it stands for the driver. */
export const noPlace = -1;

const unitsPerDegree = 10_000;
/** The largest region around a picked place. */
const widestSpans = { latitudeDelta: 0.0922, longitudeDelta: 0.0421 };
const narrowMargin = 1.15;
const wideMargin = 2.15;

/** Places without a position have no marker, but count for the letters of the others. */
export function getPlacesGeoLocation(places: readonly PlaceTreeItem[] = []): PlaceMarker[] {
  return places.flatMap(({ PlanningId, ParentId, Latitude, Longitude }, id) => {
    const [lat, lon] = [Number(Latitude) / unitsPerDegree, Number(Longitude) / unitsPerDegree];
    return lat && lon ? { id, planId: PlanningId, parentId: ParentId, lat, lon } : [];
  });
}

export function findStatusOfMarkers(
  markers: readonly PlaceMarker[],
  placeProgress: PlanningProgress,
  tripProgress: PlanningProgress,
): PlaceMarker[] {
  return markers.map((marker) => {
    const isCompleted =
      isPlaceCompleted(marker.planId, placeProgress) || isTripCompleted(marker.parentId, tripProgress);
    return {
      ...marker,
      isCompleted,
      isBusy: !isCompleted && isPlaceInProgress(marker.planId, placeProgress),
    };
  });
}

export function calculateRegionForAllPlaces(points: readonly MapPoint[], factor = narrowMargin): MapRegion {
  const known = points.filter(({ lat, lon }) => lat && lon);
  if (known.length === 0) return DEFAULT_REGION;
  const latitudes = spanOf(known.map(({ lat }) => lat));
  const longitudes = spanOf(known.map(({ lon }) => lon));
  const margin = Math.min(latitudes.span, longitudes.span) < 0.005 ? narrowMargin : factor;
  return {
    latitude: latitudes.centre,
    longitude: longitudes.centre,
    latitudeDelta: Math.max(latitudes.span * margin, 0.0005),
    longitudeDelta: Math.max(longitudes.span * margin, 0.0005),
  };
}

function spanOf(degrees: readonly number[]) {
  const [least, most] = [Math.min(...degrees), Math.max(...degrees)];
  return { centre: (least + most) / 2, span: most - least };
}

/**
 * The region that shows all points, or `fallbackRegion` if it is given. If a place is selected, the region shows it
 * together with the driver or, with `followSelection`, alone: at the present zoom, or closer.
 */
export function calculateRegionToFocus(
  points: readonly MapPoint[],
  selectedId: number,
  currentRegion: MapRegion | undefined,
  followSelection: boolean,
  fallbackRegion?: MapRegion,
): MapRegion {
  const selected = selectedId === noPlace ? undefined : points.find(({ id }) => id === selectedId);
  if (!selected) return fallbackRegion ?? calculateRegionForAllPlaces(points);
  if (!followSelection)
    return calculateRegionForAllPlaces([selected, ...points.filter(({ id }) => id === noPlace)], wideMargin);
  const spans = currentRegion ?? widestSpans;
  return {
    latitude: selected.lat,
    longitude: selected.lon,
    latitudeDelta: Math.min(widestSpans.latitudeDelta, spans.latitudeDelta),
    longitudeDelta: Math.min(widestSpans.longitudeDelta, spans.longitudeDelta),
  };
}
