import { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlaceTreeItem, PlanningTree, TripTreeItem } from './PlanningTree';

/** These change the tree that they are given. */

export function updatePlanningStatus<Tree extends PlanningTree | undefined>(
  tree: Tree,
  level: PlanningLevels,
  planningId: number,
  status: PlanningStatus,
  isPlaceOfTrips?: boolean,
  parentTripId?: number,
): Tree {
  for (const item of findItems(tree, level, isPlaceOfTrips, parentTripId)) {
    if (item.PlanningId === planningId) item.Status = status;
  }
  return tree;
}

function findItems(
  tree: PlanningTree | undefined,
  level: PlanningLevels,
  isPlaceOfTrips: boolean | undefined,
  parentTripId: number | undefined,
): readonly (TripTreeItem | PlaceTreeItem)[] {
  const { trips = [], places = [] } = tree ?? {};
  if (level === PlanningLevels.Trip) return trips;
  if (level !== PlanningLevels.Place) return [];
  if (!isPlaceOfTrips) return places;
  return trips.filter(({ PlanningId }) => PlanningId === parentTripId).flatMap(({ Places }) => Places);
}

export function updatePlanningStatusQp<Tree extends PlanningTree | undefined>(
  tree: Tree,
  placeId: number,
  statusQp: number,
): Tree {
  for (const trip of tree?.trips ?? []) updatePlanningStatusQpItem(trip, placeId, statusQp);
  setStatusQp(tree?.places, placeId, statusQp);
  return tree;
}

export function updatePlanningStatusQpItem<Trip extends Partial<TripTreeItem> | undefined>(
  trip: Trip,
  placeId: number,
  statusQp: number,
): Trip {
  setStatusQp(trip?.Places, placeId, statusQp);
  return trip;
}

function setStatusQp(places: readonly PlaceTreeItem[] | undefined, placeId: number, statusQp: number): void {
  for (const place of places ?? []) if (place.PlanningId === placeId) place.StatusQp = statusQp;
}
