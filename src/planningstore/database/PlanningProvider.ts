import { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import { store } from '@/core/store/store';
import { planningActionTypes } from '@/planning/state/planningActions';
import type { SqlResultSet } from '@/platform/storage/sql';
import { PlanningLevels } from '../PlanningLevels';
import type { PlanningQueries } from '../PlanningQueries';
import type { PlanningStatus } from '../PlanningStatus';
import type { JobItem, PlaceItem, PlanningItem, ProductItem, TripItem } from '../planningItems';
import { PlanningProviderDbHelper } from './PlanningProviderDbHelper';

type Found<Value> = Promise<Value | undefined>;
type Context = Readonly<PlanningContextProxy> | undefined;
type Id = number | undefined;

const levelsFromTop = [PlanningLevels.Trip, PlanningLevels.Place, PlanningLevels.Job, PlanningLevels.Product];

/** Reads the planning from the database at every call. */
export class PlanningProvider implements PlanningQueries {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  async getPlanningItems(ids: readonly number[]): Promise<PlanningItem[]> {
    const items: PlanningItem[] = [];
    for (const level of levelsFromTop) {
      const found = await PlanningProviderDbHelper.getByPlanType(this.dbHelper, ids, level);
      if (!found) throw new Error(`The planning items ${ids.join(', ')} cannot be read`);
      items.push(...found);
      if (items.length === ids.length) break;
    }
    return items;
  }

  getTrips(): Found<TripItem[]> {
    return PlanningProviderDbHelper.getByPlanType(this.dbHelper, undefined, PlanningLevels.Trip);
  }

  getPlaces(): Found<PlaceItem[]> {
    return PlanningProviderDbHelper.getByPlanType(this.dbHelper, undefined, PlanningLevels.Place);
  }

  getBusyTrip(): Found<TripItem> {
    return PlanningProviderDbHelper.getBusyTrip(this.dbHelper);
  }

  getBusyPlace(): Found<PlaceItem> {
    return PlanningProviderDbHelper.getBusyPlace(this.dbHelper);
  }

  getPlacesForTrip(tripId: Id): Found<PlaceItem[]> {
    return PlanningProviderDbHelper.getPlacesForTrip(this.dbHelper, tripId);
  }

  getJobsForPlace(placeId: Id): Found<JobItem[]> {
    return PlanningProviderDbHelper.getJobsForPlace(this.dbHelper, placeId);
  }

  getProductsOnlyForPlace(placeId: Id): Found<ProductItem[]> {
    return PlanningProviderDbHelper.getProductsOnlyForPlace(this.dbHelper, placeId);
  }

  getProductsForPlace(placeId: Id): Found<ProductItem[]> {
    return PlanningProviderDbHelper.getProductsForPlace(this.dbHelper, placeId);
  }

  getProductsForJobs(jobs: readonly { planningId: number }[] | undefined): Found<ProductItem[]> {
    return PlanningProviderDbHelper.getProductsForJobs(this.dbHelper, jobs);
  }

  async getJobItem(planningContext: Context): Found<JobItem> {
    return planningContext && PlanningProviderDbHelper.getJobItem(this.dbHelper, planningContext);
  }

  async getPlanningItemByPlanningLevel(
    planningContext: Context,
    level: PlanningLevelType | undefined,
  ): Found<PlanningItem> {
    if (!planningContext || !level) return undefined;
    const item = await this.findAtLevel(planningContext, level);
    if (!item) {
      logger.error(
        LogFeatures.PLANNING,
        'Planning structure mismatch: trying to get the ',
        PlanningLevelType[level],
        ' planning item for ',
        PlanningLevelType[planningContext.planningLevel],
        ' ',
        planningContext.planningId,
      );
    }
    logger.info(
      LogFeatures.PLANNING,
      'PlanningProvider | getPlanningItemByPlanningLevel(',
      planningContext,
      ', ',
      level,
      ') - Retrieved ',
      outlineOf(item),
    );
    return item;
  }

  async getPlanningContextByPlanningLevel(
    planningContext: Context,
    level: PlanningLevelType | undefined,
  ): Found<PlanningContextProxy> {
    const item = await this.getPlanningItemByPlanningLevel(planningContext, level);
    return item && new PlanningContextProxy(item.planningId, item.getPlanningLevel());
  }

  async getPlanningItem(planningContext: Context, includeChildren: boolean): Found<PlanningItem> {
    if (!planningContext) return undefined;
    if (includeChildren) {
      logger.error(
        LogFeatures.PLANNING,
        'planningProviderDBHelper | getPlanningItem(',
        planningContext,
        ', ',
        includeChildren,
        ') failed: includeChildren must be false to use this method',
      );
      return undefined;
    }
    return PlanningProviderDbHelper.getPlanningItem(this.dbHelper, planningContext);
  }

  async updatePlaceStatusQp(placeId: Id, statusQp: number | undefined): Found<boolean> {
    if (!placeId || !statusQp) return undefined;
    const isUpdated = await PlanningProviderDbHelper.updatePlaceStatusQp(this.dbHelper, placeId, statusQp);
    if (isUpdated) store.dispatch({ type: planningActionTypes.setStatusQp, payload: { placeId, statusQp } });
    return isUpdated;
  }

  async updatePlanningStatus(
    planningId: Id,
    planningLevel: PlanningLevelType | undefined,
    status: PlanningStatus | undefined,
  ): Found<SqlResultSet> {
    if (!planningId || !planningLevel || !status) return undefined;
    return PlanningProviderDbHelper.updatePlanningStatus(this.dbHelper, planningId, planningLevel, status);
  }

  private async findAtLevel(context: Readonly<PlanningContextProxy>, level: PlanningLevelType) {
    switch (level) {
      case PlanningLevelType.Trip:
        return PlanningProviderDbHelper.getTripItem(this.dbHelper, context);
      case PlanningLevelType.Place:
        return PlanningProviderDbHelper.getPlaceItem(this.dbHelper, context);
      case PlanningLevelType.Job:
        return PlanningProviderDbHelper.getJobItem(this.dbHelper, context);
      case PlanningLevelType.Product:
        if (context.planningLevel !== PlanningLevelType.Product) return undefined;
        return PlanningProviderDbHelper.getProduct(this.dbHelper, context.planningId);
      default:
        return undefined;
    }
  }
}
