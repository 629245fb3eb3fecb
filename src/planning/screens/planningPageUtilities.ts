import type { Translate } from 'component-kit/i18n/TranslateContext';
import { PageNames } from '@/core/pages/PageNames';
import { TextCache } from '@/core/textcache/TextCache';
import {
  isPlaceCompleted,
  isTripCompleted,
  isTripInProgress,
} from '@/planningstore/planningStatusPredicates';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { JobTreeItem, PlaceTreeItem, ProductTreeItem, TripTreeItem } from '../data/PlanningTree';
import type { PlanningState } from '../state/PlanningState';
import { noPlace } from './map/placeMarkers';
import { type ItemPageName, isPlacePage, type OpenedItem } from './planningRoutes';

type Progress = Pick<PlanningState, 'tripId' | 'placeId' | 'placesOfTripsId'>;

/** What a page of the planning shows. `place` is the job's own on the page of a job. */
export type ShownItem =
  | { level: 'trip'; item: TripTreeItem; place?: undefined }
  | { level: 'place'; item: PlaceTreeItem; place: PlaceTreeItem }
  | { level: 'job'; item: JobTreeItem; place: PlaceTreeItem };

export type ItemList =
  | { level: 'places'; rows: readonly PlaceTreeItem[] }
  | { level: 'jobs'; rows: readonly JobTreeItem[] }
  | { level: 'products'; rows: readonly ProductTreeItem[] };

const noPlaces: readonly PlaceTreeItem[] = [];

/** Those of the open trip, or the free ones. */
export const getPlacesUnderSelection = ({ item, planningData }: PlanningState, isPlaceOfTrips: boolean) =>
  (isPlaceOfTrips ? item?.Places : planningData?.places) ?? noPlaces;

/** The item of a page as the planning has it now; nothing when it is gone. */
export function getUpdatedData(
  page: ItemPageName,
  opened: OpenedItem | undefined,
  trip: TripTreeItem | undefined,
  places: readonly PlaceTreeItem[],
): ShownItem | undefined {
  if (page === PageNames.PlacesOfTrips) return trip && { level: 'trip', item: trip };
  if (isPlacePage(page)) {
    const place = places.find(({ PlanningId }) => PlanningId === opened?.PlanningId);
    return place && { level: 'place', item: place, place };
  }
  const place = getUpdatedPlaceData(opened, places);
  const job = place?.Jobs.find(({ PlanningId }) => PlanningId === opened?.PlanningId);
  return place && job && { level: 'job', item: job, place };
}

const getUpdatedPlaceData = (job: OpenedItem | undefined, places: readonly PlaceTreeItem[]) =>
  places.find(({ PlanningId }) => PlanningId === job?.ParentId);

export function getListDataForTab(page: ItemPageName, { level, item }: ShownItem): ItemList {
  if (level === 'trip') return { level: 'places', rows: item.Places };
  if (level === 'place' && page === PageNames.JobsForPlaces) return { level: 'jobs', rows: item.Jobs };
  return { level: 'products', rows: item.Products };
}

/** The information first; the list only when there is something in it. */
export function getTabNames(shown: ShownItem, list: ItemList, progress: Progress, t: Translate): string[] {
  const info = {
    trip: t('planningPage.tabName.tabTripInfoTitle', 'Trip info'),
    place: t('planningPage.tabName.tabPlaceInfoTitle', 'Place info'),
    job: t('planningPage.tabName.tabJobInfoTitle', 'Job info'),
  }[shown.level];
  const { length } = list.rows;
  if (length === 0) return [info];
  const done = shown.level === 'trip' ? countDonePlaces(shown.item, progress) : 0;
  const listName = {
    places: t('planningPage.tabName.placesTabLevel', 'Places ({{done}} / {{length}})', { done, length }),
    jobs: t('planningPage.tabName.jobTabLevel', 'Jobs ({{length}})', { length }),
    products: t('planningPage.tabName.productTabLevel', 'Products ({{length}})', { length }),
  }[list.level];
  return [info, listName];
}

/** Only the running trip has any. */
export function countDonePlaces({ PlanningId, Places }: TripTreeItem, progress: Progress): number {
  if (!isTripInProgress(PlanningId, progress.tripId)) return 0;
  return Places.filter((place) => isPlaceDone(place, progress)).length;
}

export const getProgressOf = ({ ParentId }: Pick<PlaceTreeItem, 'ParentId'>, progress: Progress) =>
  ParentId === undefined ? progress.placeId : progress.placesOfTripsId;

export const isPlaceDone = (place: OpenedItem, progress: Progress): boolean =>
  isPlaceCompleted(place.PlanningId, getProgressOf(place, progress)) ||
  isTripCompleted(place.ParentId, progress.tripId);

/** Whether the page of the item has buttons. */
export const isStartNavigateRequired = ({ level, item }: ShownItem, progress: Progress): boolean =>
  level === 'trip' || (level === 'place' && !isPlaceDone(item, progress));

/** The map of a place or a job keeps to that place. On any other the driver can pick one. */
export function getPlaceToHighlight(page: ItemPageName | undefined, selectedIndex: number) {
  return page === undefined || page === PageNames.PlacesOfTrips
    ? { selectedPlace: noPlace, isUserDraggable: true }
    : { selectedPlace: selectedIndex, isUserDraggable: false };
}

/** In the driver's language; nothing for an action that the instruction set does not have. */
export async function getPlannedActivityName(actionId: number): Promise<string | undefined> {
  const textIds = await questionPathActions.getActionTextIds([actionId]);
  return TextCache.getTextById(textIds.get(actionId));
}
