import { decompressParseJson } from '@/planningstore/database/planningConfigText';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { getSortedForPlanning, hasValidOrder } from './getSortedForPlanning';
import type { JobTreeItem, PlaceTreeItem, PlanningTree, ProductTreeItem, TripTreeItem } from './PlanningTree';

/** An item as it is read from its row: without the items below it, and with its settings still encoded. */
type ReadItem<Item> = Omit<Item, 'PlanningConfig' | 'Places' | 'Jobs' | 'Products'> & {
  PlanningConfig?: string;
};

export interface ReadPlanning {
  trips: readonly ReadItem<TripTreeItem>[];
  places: readonly ReadItem<PlaceTreeItem>[];
  jobs: readonly ReadItem<JobTreeItem>[];
  products: readonly ReadItem<ProductTreeItem>[];
}

type Child = { ParentId?: number };

const childrenOf = new WeakMap<readonly Child[], ReadonlyMap<number, Child[]>>();

export function associateData(read: ReadPlanning): PlanningTree {
  const attach = (place: ReadItem<PlaceTreeItem>) => getPlacesAssociation(read, place);
  const trips = read.trips.map((trip) => ({
    ...trip,
    PlanningConfig: decompressParseJson(trip.PlanningConfig),
    Places: getSortedForPlanning((getPlanForId(trip.PlanningId, read.places) ?? []).map(attach)),
  }));
  const freePlaces = read.places.filter(
    ({ ParentId, Status }) => ParentId === undefined && Number(Status) !== PlanningStatus.Finished,
  );
  return {
    trips: getSortedForPlanning(trips),
    places: getSortedForPlanning(freePlaces.map(attach)),
  };
}

/** The place with its jobs and products. */
export function getPlacesAssociation(
  { jobs, products }: ReadPlanning,
  place: ReadItem<PlaceTreeItem>,
): PlaceTreeItem {
  const productsOf = (id: number) => sortWhereNumbered(getPlanForId(id, products) ?? []);
  return {
    ...place,
    PlanningConfig: decompressParseJson(place.PlanningConfig),
    Jobs: sortWhereNumbered(getPlanForId(place.PlanningId, jobs) ?? []).map((job) => ({
      ...job,
      PlanningConfig: decompressParseJson(job.PlanningConfig),
      Products: productsOf(job.PlanningId),
    })),
    Products: productsOf(place.PlanningId),
  };
}

/** The items under this parent. A list is grouped by parent only at the first call. */
export function getPlanForId<Item extends Child>(
  parentId: number | undefined,
  items: readonly Item[] | undefined,
): readonly Item[] | undefined {
  if (!parentId || !items) return undefined;
  let children = childrenOf.get(items);
  if (!children) {
    children = groupByParent(items);
    childrenOf.set(items, children);
  }
  return (children.get(parentId) ?? []) as Item[];
}

function groupByParent(items: readonly Child[]): ReadonlyMap<number, Child[]> {
  const groups = new Map<number, Child[]>();
  for (const item of items) {
    if (item.ParentId === undefined) continue;
    const group = groups.get(item.ParentId);
    if (group) group.push(item);
    else groups.set(item.ParentId, [item]);
  }
  return groups;
}

/** Whether the office has numbered every item. */
export function sortingRequired(items: readonly { PlanningId: number; Order?: number }[]): boolean {
  return items.every(hasValidOrder);
}

function sortWhereNumbered<Item extends { PlanningId: number; Order?: number }>(
  items: readonly Item[],
): readonly Item[] {
  return sortingRequired(items) ? getSortedForPlanning(items) : items;
}
