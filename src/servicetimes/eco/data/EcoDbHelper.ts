import { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows, type SchemaDescription } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { SqlParameter, SqlResultSet, SqlRow } from '@/platform/storage/sql';
import {
  type EcoRank,
  type EcoTripScore,
  type OverallRank,
  readRank,
  readTrip,
  tripColumns,
} from './ecoRecords';

const { ECOREPORTING } = LogFeatures;

export const tableName = { tripScore: 'tripScore', rank: 'rank' } as const;

export const columnDetails = {
  tripScore: Object.keys(tripColumns) as (keyof typeof tripColumns)[],
  rank: ['rank', 'total', 'driverId'],
};

const typedTripColumns = Object.entries(tripColumns).map(
  ([name, kind]) => `${name} ${kind === 'text' ? 'TEXT' : 'NUMERIC'}`,
);

/** Several drivers can use one device, and have the same trip. Each driver has one rank, the latest. */
const schema: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      `CREATE TABLE IF NOT EXISTS tripScore (${typedTripColumns.join(', ')}, PRIMARY KEY (driverId, tripId))`,
      'CREATE TABLE IF NOT EXISTS rank (rank INTEGER, total INTEGER, driverId TEXT UNIQUE)',
    ],
  },
};

const signedInDriver = () => store.getState().auth.driverId || null;

async function initiateEcoDataBase(): Promise<DbHelper | undefined> {
  const db = new DbHelper('eco_db', schema);
  try {
    logger.debug(ECOREPORTING, 'EcoDbHelper| V2 | init successful: ', await db.initDb());
    return db;
  } catch (error) {
    logger.error(ECOREPORTING, 'EcoDbHelper | V2 | init failed: ', error);
    return undefined;
  }
}

async function getDataBaseReference(): Promise<DbHelper | undefined> {
  return store.getState().ecoReporting.ecoDB ?? initiateEcoDataBase();
}

/** `values`: row after row. */
async function insertDataIntoDataBase(
  table: string,
  columns: readonly string[],
  values: readonly SqlParameter[],
): Promise<SqlResultSet | undefined> {
  try {
    const result = await (await getDataBaseReference())?.insertRows(table, columns, values, true);
    if (result)
      logger.info(ECOREPORTING, `insertDataIntoDataBase | V2 |insert success: ${table}`, result.rowsAffected);
    return result;
  } catch (error) {
    logger.error(ECOREPORTING, 'insertDataIntoDataBase | V2 |insert error: ', error);
    return undefined;
  }
}

async function getDataFromDatabase(
  db: DbHelper | undefined,
  sql: string,
  parameters: readonly SqlParameter[] = [],
): Promise<SqlRow[] | undefined> {
  if (!db) return undefined;
  try {
    const rows = getArrayForRows(await db.executeQuery(sql, parameters));
    logger.info(ECOREPORTING, 'getDataFromDatabase | response -', `${rows.length} rows`);
    return rows;
  } catch (error) {
    logger.error(ECOREPORTING, 'getDataFromDatabase | V2 | Exception ', String(error));
    return undefined;
  }
}

function insertTripsIntoDb(trips: readonly EcoTripScore[]): Promise<SqlResultSet | undefined> {
  const driverId = signedInDriver();
  const values = trips.flatMap((trip) => {
    // Without a `tripId` the row would be added again at every write, and without a `driverId` it would belong to
    // nobody.
    const row = {
      ...trip,
      tripId: trip.tripId ?? trip.tripStartDate ?? '',
      driverId: trip.driverId ?? driverId,
    };
    return columnDetails.tripScore.map((column) => row[column] ?? null);
  });
  return insertDataIntoDataBase(tableName.tripScore, columnDetails.tripScore, values);
}

async function insertRankIntoDb({ overallRank }: EcoRank = {}): Promise<SqlResultSet | undefined> {
  if (!overallRank) return undefined;
  const { rank = null, total = null } = overallRank;
  return insertDataIntoDataBase(tableName.rank, columnDetails.rank, [rank, total, signedInDriver()]);
}

/** Resolves with nothing if the driver has signed out meanwhile. */
async function readOwnRows(table: string, order: string): Promise<SqlRow[] | undefined> {
  const driverId = signedInDriver();
  const sql = `SELECT * FROM ${table} WHERE driverId IS ? ORDER BY ${order}`;
  const rows = await getDataFromDatabase(await getDataBaseReference(), sql, [driverId]);
  return driverId === signedInDriver() ? rows : undefined;
}

async function getTripsFromDb(): Promise<EcoTripScore[] | undefined> {
  return (await readOwnRows(tableName.tripScore, 'tripStartDate DESC'))?.map(readTrip);
}

async function getRankFromDb(): Promise<OverallRank[] | undefined> {
  return (await readOwnRows(tableName.rank, 'rowid'))?.map(readRank);
}

/** Stores trips and rank for the hours without network. A failure is logged, and gives nothing. */
export const EcoDbHelper = {
  initiateEcoDataBase,
  getDataBaseReference,
  insertDataIntoDataBase,
  getDataFromDatabase,
  insertTripsIntoDb,
  insertRankIntoDb,
  getTripsFromDb,
  getRankFromDb,
};
