import type { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import type { SqlResultSet } from '../../platform/sql';
import type { JobItem } from './JobItem';
import type { PlaceItem } from './PlaceItem';
import type { PlanningItem } from './PlanningItem';
import type { PlanningStatus } from './PlanningStatus';
import type { ProductItem } from './ProductItem';
import type { TripItem } from './TripItem';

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
