import { getArrayFromResult } from '@/core/database/sqlResultUtils';
import type { SqlResultSet, SqlRow } from '@/platform/storage/sql';
import { PlanningLevels } from '../PlanningLevels';
import type { PlanningItemBase } from '../planningItems';
import { JobItem, PlaceItem, ProductItem, TripItem } from '../planningItems';

export interface ItemOfLevel {
  [PlanningLevels.Trip]: TripItem;
  [PlanningLevels.Place]: PlaceItem;
  [PlanningLevels.Job]: JobItem;
  [PlanningLevels.Product]: ProductItem;
}

/** The column for each field of an item. */
type Columns<Item> = { readonly [Field in keyof Item]?: string };

const sharedColumns: Columns<PlanningItemBase> = {
  serverPlanningId: 'ServerPlanningId',
  mobilePlanningId: 'MobilePlanningId',
  orderId: 'OrderSequence',
  planningConfig: 'PlanningConfig',
  displayText: 'Name',
  comment: 'Comment',
  externalStatus: 'ExternalStatus',
  externalStatusTime: 'ExternalStatusTime',
  tI_Flags: 'TI_Flags',
};

const tripColumns: Columns<TripItem> = {
  ...sharedColumns,
  planningId: 'TripId',
  externalId: 'ExternalId',
  status: 'Status',
  startExecutionDate: 'StartExecution',
  endExecutionDate: 'EndExecution',
  startActionId: 'StartActionId',
  endActionId: 'EndActionId',
};

const placeColumns: Columns<PlaceItem> = {
  ...sharedColumns,
  planningId: 'PlaceId',
  parentId: 'ParentID',
  externalId: 'ExternalId',
  status: 'Status',
  statusQp: 'StatusQp',
  isQuestionPathCompleted: 'QuestionPathCompleted',
  startExecutionDate: 'StartExecution',
  endExecutionDate: 'EndExecution',
  plannedActionId: 'PlannedActionId',
  latitude: 'Latitude',
  longitude: 'Longitude',
  maxDuration: 'MaxDuration',
};

const jobColumns: Columns<JobItem> = { ...sharedColumns, planningId: 'JobId', parentId: 'ParentID' };

const productColumns: Columns<ProductItem> = {
  ...sharedColumns,
  planningId: 'ProductId',
  parentId: 'ParentID',
  externalId: 'ExternalId',
  type: 'Type',
  shownToUser: 'ShownToUser',
};

function fill<Item extends object>(item: Item, row: SqlRow, columns: Columns<Item>): Item {
  const values = Object.entries(columns).map(([field, column]) => [field, row[column as string]]);
  return Object.assign(item, Object.fromEntries(values));
}

export const getTripFromRow = (row: SqlRow): TripItem => fill(new TripItem(), row, tripColumns);
export const getPlaceFromRow = (row: SqlRow): PlaceItem => fill(new PlaceItem(), row, placeColumns);
export const getJobFromRow = (row: SqlRow): JobItem => fill(new JobItem(), row, jobColumns);
export const getProductFromRow = (row: SqlRow): ProductItem => fill(new ProductItem(), row, productColumns);

const mappers: { readonly [Level in PlanningLevels]: (row: SqlRow) => ItemOfLevel[Level] } = {
  [PlanningLevels.Trip]: getTripFromRow,
  [PlanningLevels.Place]: getPlaceFromRow,
  [PlanningLevels.Job]: getJobFromRow,
  [PlanningLevels.Product]: getProductFromRow,
};

/** The rows of a table as items of its level. */
export function filterPlanning<Level extends PlanningLevels>(
  result: SqlResultSet,
  level: Level,
): ItemOfLevel[Level][] {
  return getArrayFromResult<ItemOfLevel[Level]>(result, mappers[level]);
}
