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
   * The empty text when the item or its configuration is missing, nothing when the key is, and nothing after a
   * failure, which is logged. Texts come without blanks, the lists of links and shares as JSON texts.
   */
  getSpecificConfiguration(
    planningContext: Readonly<PlanningContextProxy>,
    key: string,
  ): Promise<string | undefined>;
}

/**
 * Changes the status of planning items, but not of finished and canceled ones. Nothing happens when an argument is
 * missing or 0. A failure is logged and never reaches the caller.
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
 * What question paths ask of the planning. A missing argument, 0 included, gives nothing. A failed query is logged
 * and gives nothing too, unless the operation says that it rejects.
 */
export interface PlanningQueries {
  /** Trips first, then places, jobs and products. An empty list gives the whole planning. Rejects on failure. */
  getPlanningItems(ids: readonly number[]): Promise<PlanningItem[]>;
  getTrips(): Found<TripItem[]>;
  getPlaces(): Found<PlaceItem[]>;
  /** The trip that was started last, of those that are started. */
  getBusyTrip(): Found<TripItem>;
  getBusyPlace(): Found<PlaceItem>;
  getPlacesForTrip(tripId: Id): Found<PlaceItem[]>;
  getJobsForPlace(placeId: Id): Found<JobItem[]>;
  /** Those directly under the place. */
  getProductsOnlyForPlace(placeId: Id): Found<ProductItem[]>;
  /** Those directly under the place, then those of its jobs. */
  getProductsForPlace(placeId: Id): Found<ProductItem[]>;
  getProductsForJobs(jobs: readonly { planningId: number }[] | undefined): Found<ProductItem[]>;
  /** The job itself or the job above a product. */
  getJobItem(planningContext: Context): Found<JobItem>;
  /** The item at the level: the context's own item or one above it, never one below. */
  getPlanningItemByPlanningLevel(
    planningContext: Context,
    level: PlanningLevelType | undefined,
  ): Found<PlanningItem>;
  getPlanningContextByPlanningLevel(
    planningContext: Context,
    level: PlanningLevelType | undefined,
  ): Found<PlanningContextProxy>;
  /** The context's own item; nothing when children are asked for. Rejects on failure. */
  getPlanningItem(planningContext: Context, includeChildren: boolean): Found<PlanningItem>;
  /** True when a place was changed; the planning slice then hears of it. Rejects on failure. */
  updatePlaceStatusQp(placeId: Id, statusQp: number | undefined): Found<boolean>;
  /** Leaves finished and canceled items alone. Rejects on failure. */
  updatePlanningStatus(
    planningId: Id,
    planningLevel: PlanningLevelType | undefined,
    status: PlanningStatus | undefined,
  ): Found<SqlResultSet>;
}
