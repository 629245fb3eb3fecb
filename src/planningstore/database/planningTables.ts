import { PlanningLevels } from '../PlanningLevels';

export const TABLE = { Trip: 'trip', Place: 'place', Job: 'job', Product: 'product' } as const;

export type PlanningTable = (typeof TABLE)[PlanningLevels];

const primaryKeys: Readonly<Record<string, string | undefined>> = {
  trip: 'TripId',
  place: 'PlaceId',
  job: 'JobId',
  product: 'ProductId',
};

export function getTableForPlanLevelType(level: PlanningLevels): PlanningTable;
export function getTableForPlanLevelType(level: string): PlanningTable | undefined;
export function getTableForPlanLevelType(level: string): PlanningTable | undefined {
  return TABLE[level as PlanningLevels];
}

export function getPrimaryKeyForTable(table: PlanningTable): string;
export function getPrimaryKeyForTable(table: string): string | undefined;
export function getPrimaryKeyForTable(table: string): string | undefined {
  return primaryKeys[table];
}

type Columns = Readonly<Record<string, string | undefined>>;

const sharedColumns: Columns = {
  PlanningLevelId: 'PlanningLevelId',
  PlanningConfig: 'PlanningConfig',
  Comment: 'Comment',
  Order: 'OrderSequence',
  Flags: 'TI_Flags',
  StatusTime: 'ExternalStatusTime',
  Displaytext: 'Name',
};

const plannedTimes: Columns = {
  ExternalId: 'ExternalId',
  MinExecutionTime: 'StartExecution',
  MaxExecutionTime: 'EndExecution',
  Status: 'Status',
};

/** The column for each field of the planning tree. Jobs and products have one status, trips and places have two. */
export const columnsOfLevel: Readonly<Record<PlanningLevels, Columns>> = {
  [PlanningLevels.Trip]: {
    ...sharedColumns,
    ...plannedTimes,
    PlanningId: 'TripId',
    StartActionId: 'StartActionId',
    EndActionId: 'EndActionId',
  },
  [PlanningLevels.Place]: {
    ...sharedColumns,
    ...plannedTimes,
    PlanningId: 'PlaceId',
    ParentId: 'ParentID',
    RouteId: 'RouteId',
    RouteLinkParameter: 'RouteLinkParameter',
    Latitude: 'Latitude',
    Longitude: 'Longitude',
    MaxDuration: 'MaxDuration',
    StatusQp: 'StatusQp',
    PlannedActionId: 'PlannedActionId',
  },
  [PlanningLevels.Job]: {
    ...sharedColumns,
    PlanningId: 'JobId',
    ParentId: 'ParentID',
    Status: 'ExternalStatus',
  },
  [PlanningLevels.Product]: {
    ...sharedColumns,
    PlanningId: 'ProductId',
    ParentId: 'ParentID',
    Status: 'ExternalStatus',
  },
};

const pairsOf = (level: PlanningLevels) =>
  Object.entries(columnsOfLevel[level]).map(([field, column = '']) => ({ field, column }));

/** `columnsOfLevel` as lists, for code that goes through thousands of rows. */
export const fieldsOfLevel = {
  [PlanningLevels.Trip]: pairsOf(PlanningLevels.Trip),
  [PlanningLevels.Place]: pairsOf(PlanningLevels.Place),
  [PlanningLevels.Job]: pairsOf(PlanningLevels.Job),
  [PlanningLevels.Product]: pairsOf(PlanningLevels.Product),
} as const;

/** The fields that the office changes one by one, by their numbers. */
export const PubnubToDbUIMapping: Readonly<Record<number, string | undefined>> = {
  1: 'MinExecutionTime',
  2: 'MaxExecutionTime',
  3: 'Order',
  7: 'MaxDuration',
  8: 'Displaytext',
  9: 'Comment',
  10: 'PlanningConfig',
  11: 'Latitude',
  12: 'Longitude',
  14: 'Status',
};
