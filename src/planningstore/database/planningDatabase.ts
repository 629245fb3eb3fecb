import { DbHelper } from '@/core/database/DbHelper';
import type { SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/**
 * All of type INTEGER, since ids that were made on the device are milliseconds, and `NOT IN (6, 9)` has to compare
 * numbers.
 */
const sharedColumns = `ServerPlanningId INTEGER, MobilePlanningId INTEGER, PlanningLevelId INTEGER,
  OrderSequence INTEGER, TI_Flags INTEGER, Name TEXT, Comment TEXT, PlanningConfig TEXT,
  Status INTEGER, ExternalStatus INTEGER, ExternalStatusTime INTEGER, LastUpdate INTEGER`;

/**
 * `Status` is set by the office and the driver. `ExternalStatus` follows it, but can also be set by workflows: an order
 * that is checked off there stays so until `Status` changes. Workflows also set `StatusQp`; `SentStatusQp` is the
 * office's value for it.
 */
const tables: Readonly<Record<string, string>> = {
  trip: `TripId INTEGER PRIMARY KEY, ${sharedColumns}, ExternalId TEXT, StartExecution INTEGER,
    EndExecution INTEGER, StartActionId INTEGER, EndActionId INTEGER`,
  place: `PlaceId INTEGER PRIMARY KEY, ParentID INTEGER, ${sharedColumns}, ExternalId TEXT,
    PreviousStatus INTEGER, StatusQp INTEGER, SentStatusQp INTEGER, QuestionPathCompleted INTEGER,
    StartExecution INTEGER, EndExecution INTEGER, PlannedActionId INTEGER, RouteId INTEGER,
    RouteLinkParameter INTEGER, Latitude INTEGER, Longitude INTEGER, MaxDuration INTEGER`,
  job: `JobId INTEGER PRIMARY KEY, ParentID INTEGER, ${sharedColumns}`,
  product: `ProductId INTEGER PRIMARY KEY, ParentID INTEGER, ${sharedColumns}, ExternalId TEXT, Type INTEGER,
    ShownToUser INTEGER`,
};

/** "planning.db": the driver's trips, places, jobs and products. */
const planningDbUpgrades: SchemaDescription = {
  version: 2,
  upgrades: {
    to_v2: [
      'ALTER TABLE job ADD COLUMN Status INTEGER',
      'ALTER TABLE product ADD COLUMN Status INTEGER',
      'ALTER TABLE place ADD COLUMN SentStatusQp INTEGER',
    ],
    to_latest_version: [
      ...Object.entries(tables).map(([table, columns]) => `CREATE TABLE ${table} (${columns})`),
      'CREATE INDEX PlacesByTrip ON place (ParentID)',
      'CREATE INDEX JobsByPlace ON job (ParentID)',
      'CREATE INDEX ProductsByParent ON product (ParentID)',
    ],
  },
};

let opening: Promise<DbHelper | undefined> | undefined;

/**
 * Opens the one connection to the planning, which workflows and screens share. Resolves with nothing if the file cannot
 * be opened; the next call tries again.
 */
export function initPlanningDb(): Promise<DbHelper | undefined> {
  opening ??= open();
  return opening;
}

async function open(): Promise<DbHelper | undefined> {
  const planningDatabase = new DbHelper('planning.db', planningDbUpgrades);
  try {
    const answer = await planningDatabase.initDb();
    logger.debug(LogFeatures.PLANNING, 'PlanningDbHelper | init successful: ', answer);
    return planningDatabase;
  } catch (error) {
    logger.error(LogFeatures.PLANNING, 'PlanningDbHelper | init failed: ', error);
    opening = undefined;
    return undefined;
  }
}
