import { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlaceTreeItem, PlanningTree, TripTreeItem } from './PlanningTree';

/**
 * A copy of the tree in which the trip or place with this id can be changed. All other items stay the same objects, so
 * that they are neither drawn nor saved again.
 */
export function copyTree(tree: PlanningTree | undefined, id: number): PlanningTree | undefined {
  return (
    tree && {
      ...tree,
      trips: tree.trips?.map((trip) => copyTrip(trip, id)),
      places: tree.places && copyPlaces(tree.places, id),
    }
  );
}

/** `trip` may be the empty record of a trip that has left the planning. */
export function copyTrip<Trip extends Partial<TripTreeItem>>(trip: Trip, id: number): Trip {
  const { Places } = trip;
  if (Places?.some(({ PlanningId }) => PlanningId === id)) return { ...trip, Places: copyPlaces(Places, id) };
  return trip.PlanningId === id ? { ...trip } : trip;
}

function copyPlaces(places: readonly PlaceTreeItem[], id: number): readonly PlaceTreeItem[] {
  const index = places.findIndex(({ PlanningId }) => PlanningId === id);
  return index < 0 ? places : places.map((place, at) => (at === index ? { ...place } : place));
}

// The functions below change the tree that they are given.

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
