import type { StackNavigationProp } from '@react-navigation/stack';
import { PageNames } from '@/core/pages/PageNames';

export type ItemPageName =
  | typeof PageNames.PlacesOfTrips
  | typeof PageNames.JobsForPlaces
  | typeof PageNames.ProductForPlaces
  | typeof PageNames.ProductForJobs;

/**
 * The ids of an item whose page was opened. The page reads the item itself from the planning, as the office may have
 * changed it.
 */
export interface OpenedItem {
  PlanningId: number;
  ParentId?: number;
}

interface ItemPageParams {
  item: OpenedItem;
  index?: number;
  isPlaceOfTrips: boolean;
}

export interface MapPageParams {
  /** The page from which the map was opened. */
  componentType: ItemPageName | typeof PageNames.PlanningPage;
  /** The item of that page, if it has one. */
  navigationPropData?: OpenedItem;
  isPlaceOfTrips: boolean;
}

export type PlanningRoutes = Record<ItemPageName, ItemPageParams> & {
  [PageNames.PlanningPage]: undefined;
  [PageNames.PlanningMapPage]: MapPageParams;
};

export type PlanningNavigation = StackNavigationProp<PlanningRoutes>;

export const isPlacePage = (name: string): boolean =>
  name === PageNames.JobsForPlaces || name === PageNames.ProductForPlaces;
