import type { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import type { SqlResultSet } from '@/platform/storage/sql';
import type { PlanningStatus } from './PlanningStatus';
import type {
  JobItem,
  PlaceItem,
  PlanningItem,
  PlanningItemBase,
  ProductItem,
  TripItem,
} from './planningItems';

/** Reads single values of a planning item's configuration. */
export interface PlanningConfigQueries {
  /**
   * The empty text if the item or its configuration is missing; nothing if the key is missing, or after a failure,
   * which is logged. Texts are trimmed. Lists of links and shares come as JSON texts.
   */
  getSpecificConfiguration(
    planningContext: Readonly<PlanningContextProxy>,
    key: string,
  ): Promise<string | undefined>;
}

/**
 * Changes the status of planning items, except for finished and canceled ones. Does nothing if an argument is missing
 * or 0. A failure is logged and does not reach the caller.
 */
export interface PlanningStatusWriter {
  updatePlanningStatus(
    planningItem: PlanningItemBase | undefined,
    status: PlanningStatus | undefined,
  ): Promise<void>;
  updatePlanningStatusById(
    planningId: number | undefined,
    planningLevel: PlanningLevelType | undefined,
    status: PlanningStatus | undefined,
  ): Promise<void>;
}

type Found<Value> = Promise<Value | undefined>;
type Context = Readonly<PlanningContextProxy> | undefined;
type Id = number | undefined;

/**
 * The questions that workflows ask about the planning. The result is nothing if an argument is missing or 0. A failed
 * query is logged and gives nothing, too, unless the method says that it rejects.
 */
export interface PlanningQueries {
  /** Trips first, then places, jobs and products. For an empty list, all items of the planning. Rejects on failure. */
  getPlanningItems(ids: readonly number[]): Promise<PlanningItem[]>;
  getTrips(): Found<TripItem[]>;
  getPlaces(): Found<PlaceItem[]>;
  /** Of the started trips, the one that was started last. */
  getBusyTrip(): Found<TripItem>;
  getBusyPlace(): Found<PlaceItem>;
  getPlacesForTrip(tripId: Id): Found<PlaceItem[]>;
  getJobsForPlace(placeId: Id): Found<JobItem[]>;
  /** The products directly under the place. */
  getProductsOnlyForPlace(placeId: Id): Found<ProductItem[]>;
  /** The products directly under the place, then those of its jobs. */
  getProductsForPlace(placeId: Id): Found<ProductItem[]>;
  getProductsForJobs(jobs: readonly { planningId: number }[] | undefined): Found<ProductItem[]>;
  /** The job of the context, or the job above its product. */
  getJobItem(planningContext: Context): Found<JobItem>;
  /** The context's own item, or the one above it at this level. Never an item below it. */
  getPlanningItemByPlanningLevel(
    planningContext: Context,
    level: PlanningLevelType | undefined,
  ): Found<PlanningItem>;
  getPlanningContextByPlanningLevel(
    planningContext: Context,
    level: PlanningLevelType | undefined,
  ): Found<PlanningContextProxy>;
  /** The context's own item; nothing with `includeChildren`. Rejects on failure. */
  getPlanningItem(planningContext: Context, includeChildren: boolean): Found<PlanningItem>;
  /** Resolves with whether a place was changed. The planning slice then hears of it. Rejects on failure. */
  updatePlaceStatusQp(placeId: Id, statusQp: number | undefined): Found<boolean>;
  /** Does not change finished and canceled items. Rejects on failure. */
  updatePlanningStatus(
    planningId: Id,
    planningLevel: PlanningLevelType | undefined,
    status: PlanningStatus | undefined,
  ): Found<SqlResultSet>;
}
