import { type PlanningContextProxy, PlanningLevelType } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import type { SqlParameter, SqlResultSet } from '@/platform/storage/sql';
import { PlanningLevels } from '../PlanningLevels';
import { PlanningStatus } from '../PlanningStatus';
import type { JobItem, PlaceItem, PlanningItem, ProductItem, TripItem } from '../planningItems';
import { getPlanningAtWorkTableInfo } from './getPlanningAtWorkTableInfo';
import { filterPlanning, type ItemOfLevel } from './planningRows';
import { queryPlanning, updateExternalStatus } from './queryPlanning';

type Db = DbHelper | undefined;
type Context = Readonly<PlanningContextProxy>;
/** Null or 0 in rows without a parent. */
type Id = number | null | undefined;
type Found<Value> = Promise<Value | undefined>;

const { Started, Canceled } = PlanningStatus;

/** Hides items that the office has withdrawn. With a trip its places are hidden, and with a job its products. */
const isPlanned = `ExternalStatus IS NOT ${Canceled}`;
const isOfPlannedTrip = `ifnull(ParentID, 0) NOT IN (SELECT TripId FROM Trip WHERE ExternalStatus = ${Canceled})`;
const isShown = (level: PlanningLevels) =>
  level === PlanningLevels.Place ? `${isPlanned} and ${isOfPlannedTrip}` : isPlanned;
const isOfPlannedJob = `ParentID NOT IN (SELECT JobId FROM Job WHERE ExternalStatus = ${Canceled})`;

/**
 * The SQL behind `PlanningProvider`. A read that fails gives nothing, except in `getPlanningItem`. A write that fails
 * rejects.
 */
export const PlanningProviderDbHelper = {
  getByPlanType,
  getBusyTrip: (db: Db) => getBusy(db, PlanningLevels.Trip),
  getBusyPlace: (db: Db) => getBusy(db, PlanningLevels.Place),
  getPlacesForTrip,
  getJobsForPlace,
  getProductsOnlyForPlace,
  getProductsForPlace,
  getProductsForJobs,
  getTrip,
  getPlace,
  getJob,
  getProduct,
  getTripItem,
  getPlaceItem,
  getJobItem,
  getPlanningItem,
  updatePlaceStatusQp,
  updatePlanningStatus,
};

/** The items with these ids or, without ids, all of the level. */
function getByPlanType<Level extends PlanningLevels>(
  db: Db,
  ids: readonly number[] | undefined,
  level: Level,
): Found<ItemOfLevel[Level][]> {
  const ofPlannedJob = level === PlanningLevels.Product ? ` and ${isOfPlannedJob}` : '';
  const condition = ids?.length
    ? `${level}Id in (${placeholders(ids)})${ofPlannedJob}`
    : `${isShown(level)} order by ${level}Id`;
  return read(['getByPlanType(db, ', ids, ', ', level, ') failed: '], () =>
    select(db, level, ` WHERE ${condition}`, ids),
  );
}

function getBusy<Level extends PlanningLevels.Trip | PlanningLevels.Place>(
  db: Db,
  level: Level,
): Found<ItemOfLevel[Level]> {
  const condition = ` where ${isShown(level)} and ExternalStatus = ? order by ExternalStatusTime DESC limit ?`;
  return read([`getBusy${level}() failed: `], async () => {
    const [item] = await select(db, level, condition, [Started, 1]);
    return item;
  });
}

async function getPlacesForTrip(db: Db, tripId: Id): Found<PlaceItem[]> {
  if (!tripId) return undefined;
  return read(['getPlacesForTrip() failed: '], () => selectChildren(db, PlanningLevels.Place, tripId));
}

async function getJobsForPlace(db: Db, placeId: Id): Found<JobItem[]> {
  if (!placeId) return undefined;
  return read(['getJobsForPlace(db, ', placeId, ') failed: '], () =>
    selectChildren(db, PlanningLevels.Job, placeId),
  );
}

async function getProductsOnlyForPlace(db: Db, placeId: Id): Found<ProductItem[]> {
  if (!placeId) return undefined;
  return read(['getProductsForPlace(db, ', placeId, ') failed: '], () =>
    selectChildren(db, PlanningLevels.Product, placeId),
  );
}

async function getProductsForPlace(db: Db, placeId: Id): Found<ProductItem[]> {
  const products = await getProductsOnlyForPlace(db, placeId);
  if (!products) return undefined;
  const jobs = await getJobsForPlace(db, placeId);
  if (!jobs?.length) return products;
  const productsOfJobs = await getProductsForJobs(db, jobs);
  return productsOfJobs && [...products, ...productsOfJobs];
}

async function getProductsForJobs(
  db: Db,
  jobs: readonly { planningId: number }[] | undefined,
): Found<ProductItem[]> {
  if (!jobs) return undefined;
  const ids = jobs.map(({ planningId }) => planningId);
  return read(['getProductsForJobs() failed: '], () =>
    select(
      db,
      PlanningLevels.Product,
      ` where ParentId in (${placeholders(ids)}) and ${isPlanned} and ${isOfPlannedJob}`,
      ids,
    ),
  );
}

function getTrip(db: Db, tripId: Id): Found<TripItem> {
  return getById(db, PlanningLevels.Trip, tripId);
}

function getPlace(db: Db, placeId: Id): Found<PlaceItem> {
  return getById(db, PlanningLevels.Place, placeId);
}

function getJob(db: Db, jobId: Id): Found<JobItem> {
  return getById(db, PlanningLevels.Job, jobId);
}

function getProduct(db: Db, productId: Id): Found<ProductItem> {
  return getById(db, PlanningLevels.Product, productId);
}

/** The trip itself, or the trip above a place, job or product. */
async function getTripItem(db: Db, context: Context): Found<TripItem> {
  if (context.planningLevel === PlanningLevelType.Trip) return getTrip(db, context.planningId);
  const place = await getPlaceItem(db, context);
  return getTrip(db, place?.parentId);
}

/** The place itself, or the place above a job or product. */
async function getPlaceItem(db: Db, context: Context): Found<PlaceItem> {
  if (context.planningLevel === PlanningLevelType.Place) return getPlace(db, context.planningId);
  if (context.planningLevel === PlanningLevelType.Job) {
    const job = await getJob(db, context.planningId);
    return getPlace(db, job?.parentId);
  }
  if (context.planningLevel !== PlanningLevelType.Product) return undefined;
  const product = await getProduct(db, context.planningId);
  const job = await getJob(db, product?.parentId);
  return getPlace(db, job ? job.parentId : product?.parentId);
}

/** The job itself, or the job above a product. */
async function getJobItem(db: Db, context: Context): Found<JobItem> {
  if (context.planningLevel === PlanningLevelType.Job) return getJob(db, context.planningId);
  if (context.planningLevel !== PlanningLevelType.Product) return undefined;
  const product = await getProduct(db, context.planningId);
  return getJob(db, product?.parentId);
}

async function getPlanningItem(db: Db, context: Context): Found<PlanningItem> {
  try {
    const level = getPlanningAtWorkTableInfo(context.planningLevel);
    if (!level) throw new Error(`No planning items of level ${context.planningLevel}`);
    const item = await selectById(db, level, context.planningId);
    logger.debug(
      LogFeatures.PLANNING,
      'PlanningProviderDbHelper | getPlanningItem(db, ',
      context,
      ') - Retrieved ',
      outlineOf(item),
    );
    return item;
  } catch (error) {
    logFailure(['getPlanningItem(db, ', context, ') failed: '], error);
    throw error;
  }
}

/** Resolves with whether the place exists. */
async function updatePlaceStatusQp(db: Db, placeId: number, statusQp: number): Promise<boolean> {
  try {
    const sql = 'UPDATE Place SET StatusQp = ? WHERE PlaceId = ?';
    const { rowsAffected } = await queryPlanning(db, sql, [statusQp, placeId]);
    return rowsAffected > 0;
  } catch (error) {
    logFailure(['updatePlaceStatusQp(db, ', placeId, ', ', statusQp, ') failed: '], error);
    throw error;
  }
}

async function updatePlanningStatus(
  db: Db,
  planningId: number,
  level: PlanningLevelType,
  status: PlanningStatus,
): Promise<SqlResultSet> {
  try {
    logger.info(LogFeatures.PLANNING, 'PlanningProviderDbHelper | before queryResponse');
    const result = await updateExternalStatus(db, planningId, level, status);
    logger.info(LogFeatures.PLANNING, 'PlanningProviderDbHelper | queryResponse | ', result);
    return result;
  } catch (error) {
    logFailure(['updatePlanningStatus(db, ', planningId, ', ', level, ', ', status, ') failed: '], error);
    throw error;
  }
}

async function getById<Level extends PlanningLevels>(
  db: Db,
  level: Level,
  id: Id,
): Found<ItemOfLevel[Level]> {
  if (!id) return undefined;
  return read([`get${level}(db, `, id, ') failed for planningId: '], () => selectById(db, level, id));
}

async function selectById<Level extends PlanningLevels>(
  db: Db,
  level: Level,
  id: number,
): Found<ItemOfLevel[Level]> {
  const [item] = await select(db, level, ` where ${level}Id = ? order by ${level}Id ASC`, [id]);
  return item;
}

function selectChildren<Level extends PlanningLevels>(
  db: Db,
  level: Level,
  parentId: number,
): Promise<ItemOfLevel[Level][]> {
  return select(db, level, ` where ParentId = ? and ${isPlanned}`, [parentId]);
}

async function select<Level extends PlanningLevels>(
  db: Db,
  level: Level,
  condition: string,
  parameters: readonly SqlParameter[] | undefined,
): Promise<ItemOfLevel[Level][]> {
  return filterPlanning(await queryPlanning(db, `select * from ${level}${condition}`, parameters), level);
}

async function read<Value>(operation: readonly unknown[], query: () => Promise<Value>): Found<Value> {
  try {
    return await query();
  } catch (error) {
    logFailure(operation, error);
    return undefined;
  }
}

function logFailure([name, ...rest]: readonly unknown[], error: unknown): void {
  logger.error(LogFeatures.PLANNING, `PlanningProviderDbHelper | ${name}`, ...rest, error);
}

const placeholders = (ids: readonly number[]): string => ids.map(() => '?').join(',');
