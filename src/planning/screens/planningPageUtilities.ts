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
import type { PlanningProgress, PlanningState } from '../state/PlanningState';
import { noPlace } from './map/placeMarkers';
import { type ItemPageName, isPlacePage, type OpenedItem } from './planningRoutes';

type Progress = Pick<PlanningState, 'tripId' | 'placeId' | 'placesOfTripsId'>;

/** What a page of the planning shows. */
export type ShownItem = TripTreeItem | PlaceTreeItem | JobTreeItem;

export type ListedItem = PlaceTreeItem | JobTreeItem | ProductTreeItem;

const noPlaces: readonly PlaceTreeItem[] = [];

export const isTrip = (item: ShownItem): item is TripTreeItem => 'Places' in item;
export const isPlace = (item: ShownItem | ListedItem): item is PlaceTreeItem => 'Jobs' in item;
export const isJob = (item: ListedItem): item is JobTreeItem => 'Products' in item && !isPlace(item);

/** The places of the open trip, or the free places. */
export const getPlacesUnderSelection = ({ item, planningData }: PlanningState, isPlaceOfTrips: boolean) =>
  (isPlaceOfTrips ? item?.Places : planningData?.places) ?? noPlaces;

/** The item of a page as it is in the planning now; nothing when it is gone. `trip` is the open one. */
export function getUpdatedData(
  page: ItemPageName,
  opened: OpenedItem | undefined,
  trip: TripTreeItem | undefined,
  isPlaceOfTrips: boolean,
  freePlaces: readonly PlaceTreeItem[] | undefined,
): ShownItem | undefined {
  if (page === PageNames.PlacesOfTrips) return trip;
  const isOpened = ({ PlanningId }: OpenedItem) => PlanningId === opened?.PlanningId;
  const places = isPlaceOfTrips ? trip?.Places : freePlaces;
  if (isPlacePage(page)) return places?.find(isOpened);
  return places?.find(({ PlanningId }) => PlanningId === opened?.ParentId)?.Jobs.find(isOpened);
}

/** The position of the page's place among the others; -1 on the page of a trip. */
export function getPlaceIndex(places: readonly PlaceTreeItem[], shown: ShownItem | undefined): number {
  if (!shown || isTrip(shown)) return noPlace;
  const placeId = isPlace(shown) ? shown.PlanningId : shown.ParentId;
  return places.findIndex(({ PlanningId }) => PlanningId === placeId);
}

export function getListDataForTab(page: ItemPageName, item: ShownItem): readonly ListedItem[] {
  if (isTrip(item)) return item.Places;
  return page === PageNames.JobsForPlaces && isPlace(item) ? item.Jobs : item.Products;
}

/** The tab of the information, and that of the list unless it is empty. */
export function getTabNames(
  page: ItemPageName,
  item: ShownItem,
  { length }: readonly ListedItem[],
  trips: PlanningProgress,
  placesOfTrips: PlanningProgress,
  t: Translate,
): string[] {
  const listName = () => {
    switch (page) {
      case PageNames.PlacesOfTrips: {
        const done = isTrip(item) ? countDonePlaces(item, trips, placesOfTrips) : 0;
        return t('planningPage.tabName.placesTabLevel', 'Places ({{done}} / {{length}})', { done, length });
      }
      case PageNames.JobsForPlaces:
        return t('planningPage.tabName.jobTabLevel', 'Jobs ({{length}})', { length });
      default:
        return t('planningPage.tabName.productTabLevel', 'Products ({{length}})', { length });
    }
  };
  return length > 0 ? [getInfoName(page, t), listName()] : [getInfoName(page, t)];
}

function getInfoName(page: ItemPageName, t: Translate): string {
  if (page === PageNames.PlacesOfTrips) return t('planningPage.tabName.tabTripInfoTitle', 'Trip info');
  if (page === PageNames.ProductForJobs) return t('planningPage.tabName.tabJobInfoTitle', 'Job info');
  return t('planningPage.tabName.tabPlaceInfoTitle', 'Place info');
}

/** 0 unless the trip is running. */
export function countDonePlaces(
  { PlanningId, Places }: TripTreeItem,
  trips: PlanningProgress,
  placesOfTrips: PlanningProgress,
): number {
  if (!isTripInProgress(PlanningId, trips)) return 0;
  return Places.filter((place) => isPlaceCompleted(place.PlanningId, placesOfTrips)).length;
}

export const getProgressOf = ({ ParentId }: Pick<PlaceTreeItem, 'ParentId'>, progress: Progress) =>
  ParentId === undefined ? progress.placeId : progress.placesOfTripsId;

export const isPlaceDone = (place: OpenedItem, progress: Progress): boolean =>
  isPlaceCompleted(place.PlanningId, getProgressOf(place, progress)) ||
  isTripCompleted(place.ParentId, progress.tripId);

/** Whether the page of the item has buttons. */
export const isStartNavigateRequired = (
  page: ItemPageName,
  itemId: number,
  parentId: number | undefined,
  trips: PlanningProgress,
  places: PlanningProgress,
): boolean =>
  page === PageNames.PlacesOfTrips ||
  (isPlacePage(page) && !isPlaceCompleted(itemId, places) && !isTripCompleted(parentId, trips));

/** On the page of a place or a job, the map shows only that place. On all other pages the driver can pick one. */
export function getPlaceToHighlight(page: ItemPageName | undefined, selectedIndex: number) {
  return page === undefined || page === PageNames.PlacesOfTrips
    ? { selectedPlace: noPlace, isUserDraggable: true }
    : { selectedPlace: selectedIndex, isUserDraggable: false };
}

/** The name in the driver's language; nothing for an action that the instruction set does not have. */
export async function getPlannedActivityName(actionId: number): Promise<string | undefined> {
  const textIds = await questionPathActions.getActionTextIds([actionId]);
  return TextCache.getTextById(textIds.get(actionId));
}
