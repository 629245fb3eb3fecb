import type { DbHelper } from '@/core/database/DbHelper';
import type { SqlStatement } from '@/core/database/sqlResultUtils';
import { createWhereInClause, getArrayForRows } from '@/core/database/sqlResultUtils';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { outlineOf } from '@/core/logging/outlineOf';
import { compressParseJson } from '@/planningstore/database/planningConfigText';
import {
  columnsOfLevel,
  fieldsOfLevel,
  getPrimaryKeyForTable,
  getTableForPlanLevelType,
  type PlanningTable,
  PubnubToDbUIMapping,
  TABLE,
} from '@/planningstore/database/planningTables';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { SqlParameter, SqlRow } from '@/platform/storage/sql';
import { associateData, type ReadPlanning } from './associateData';
import { getPlanningRow } from './getPlanningRow';
import type {
  PlanningFieldUpdate,
  PlanningInsertMessage,
  PlanningUpdateMessage,
  SentPlanningItem,
} from './PlanningMessage';
import type { PlanningTree } from './PlanningTree';
import { type ByLevel, processPlanningData, processUpdatePlanningMessage } from './processPlanningMessages';

const { Trip, Place, Job, Product } = PlanningLevels;
const levels = [Trip, Place, Job, Product] as const;

const { NonExisting, ReadByDriver, AcceptedOrReActivatedByDriver, NotStarted, Finished, Canceled } =
  PlanningStatus;
const notBegun = [NonExisting, ReadByDriver, AcceptedOrReActivatedByDriver, NotStarted].join();
/** Finished places are shown only within a trip. */
const shownPlaces = `(ParentID IS NULL AND Status NOT IN (${Finished}, ${Canceled})) OR (ParentID IS NOT NULL AND Status <> ${Canceled})`;

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PLANNING, ...parts);
const logDebug = (...parts: unknown[]) => logger.debug(LogFeatures.PLANNING, ...parts);
const logError = (...parts: unknown[]) => logger.error(LogFeatures.PLANNING, ...parts);

/** Stores the changes of the office and the driver, and reads the planning for the screens. */
export const planningDbHelper = {
  /** A level that cannot be written is logged, and the others are written all the same. */
  async insertPlanData(
    db: DbHelper,
    items: readonly SentPlanningItem[],
    level: PlanningLevels,
  ): Promise<void> {
    const table = getTableForPlanLevelType(level);
    const [first] = items;
    if (!table || !first) return;
    try {
      // Read in the same transaction, since a workflow can mark an item at any time.
      await changeItems(db, level, async (file) => {
        const marked = await readMarkedRows(file, level);
        const columns = Object.keys(getPlanningRow(first, level));
        const values: SqlParameter[] = [];
        // Only the values are kept in memory: there can be ten thousand rows.
        for (const item of items) {
          const row = getPlanningRow(item, level, marked.get(item.PlanningId));
          for (const column of columns) values.push(row[column]);
        }
        await file.insertRows(table, columns, values, true);
      });
      logInfo('insertPlanningDataDb | insert success: ', table);
    } catch (error) {
      logError('insertPlanningDataDb | insert error: ', error);
    }
  },

  async processPlanningDataDb(
    db: DbHelper,
    messages: readonly PlanningInsertMessage[],
  ): Promise<PlanningTree> {
    const { trips, places, jobs, products } = processPlanningData(messages);
    await planningDbHelper.insertPlanData(db, trips, Trip);
    await planningDbHelper.insertPlanData(db, places, Place);
    await planningDbHelper.insertPlanData(db, jobs, Job);
    await planningDbHelper.insertPlanData(db, products, Product);
    if (messages.length > 0) await logOrphans(db);
    return planningDbHelper.getPlanningData(db);
  },

  /** Resolves with an empty text after a failure. */
  async syncPlanningData(
    db: DbHelper,
    messages: readonly PlanningInsertMessage[],
  ): Promise<PlanningTree | ''> {
    logInfo('Planning Data', outlineOf(messages));
    try {
      return await planningDbHelper.processPlanningDataDb(db, messages);
    } catch (error) {
      logError('planningDbHelper | syncPlanningData ', error);
      return '';
    }
  },

  async getPlanDataFromDB(db: DbHelper, table: PlanningTable, condition = ''): Promise<SqlRow[]> {
    const where = condition && ` WHERE ${condition}`;
    const result = await db.executeQuery(`SELECT * FROM ${table}${where}`);
    logInfo('PlanningDbHelper | getPlanDataFromDB() - Retrieved ', table);
    return getArrayForRows(result);
  },

  /** Leaves out items that are finished or withdrawn, or have no status. */
  async getPlanningData(db: DbHelper): Promise<PlanningTree> {
    const read = async <Item>(level: PlanningLevels, condition: string) => {
      const rows = await planningDbHelper.getPlanDataFromDB(db, TABLE[level], condition);
      return rows.map((row) => toTreeItem(row, level) as Item);
    };
    const isOpen = (column: string) => `${column} NOT IN (${Finished}, ${Canceled})`;
    const [trips, places, jobs, products] = await Promise.all([
      read<ReadPlanning['trips'][number]>(Trip, isOpen('Status')),
      read<ReadPlanning['places'][number]>(Place, shownPlaces),
      read<ReadPlanning['jobs'][number]>(Job, isOpen('ExternalStatus')),
      read<ReadPlanning['products'][number]>(Product, isOpen('ExternalStatus')),
    ]);
    return associateData({ trips, places, jobs, products });
  },

  /** Does nothing for jobs and products, and for items that the office has withdrawn. */
  async updatePlanningStatusInDB(
    db: DbHelper,
    level: PlanningLevels,
    planningId: number,
    _currentStatus: PlanningStatus | undefined,
    newStatus: PlanningStatus,
  ): Promise<void> {
    if (level !== Trip && level !== Place) return;
    const table = TABLE[level];
    const keepPrevious = level === Place ? 'PreviousStatus = Status, ' : '';
    const sql = `UPDATE ${table} SET ${keepPrevious}Status = ?, ExternalStatus = ?, LastUpdate = ? WHERE ${getPrimaryKeyForTable(table)} = ? AND Status IS NOT ${Canceled}`;
    await changeItems(db, level, async (file) => {
      const result = await file.executeQuery(sql, [newStatus, newStatus, Date.now(), planningId]);
      logInfo('PlanningDbHelper | updatePlanningStatus() - Updated ', result);
    });
  },

  /** Withdrawn items stay in the tables, but are no longer shown. */
  async cancelPlanningInDB(db: DbHelper, withdrawn: ByLevel<number>): Promise<void> {
    const statements = levels.flatMap((level) =>
      inParts(withdrawn[level]).map((ids): SqlStatement => {
        const table = TABLE[level];
        const keepPrevious = level === Place ? 'PreviousStatus = Status, ' : '';
        const condition = createWhereInClause(getPrimaryKeyForTable(table), ids.length);
        const change = `${keepPrevious}Status = ${Canceled}, ExternalStatus = ${Canceled}`;
        return [`UPDATE ${table} SET ${change} WHERE ${condition}`, ids];
      }),
    );
    logDebug('cancelPlanningInDB | ', statements);
    await runBatch(db, statements);
  },

  async updatePlanningDataInDB(db: DbHelper, messages: readonly PlanningUpdateMessage[]): Promise<void> {
    const updates = processUpdatePlanningMessage(messages);
    const statements = levels.flatMap((level) =>
      updates[level].flatMap(
        ({ PlanningId, UpdatePlanningFields }) =>
          planningDbHelper.constructUpdateQuery(PlanningId, UpdatePlanningFields ?? [], level) ?? [],
      ),
    );
    logDebug('updatePlanningDataInDB | ', outlineOf(updates));
    const batch = statements.map(({ sql, parameters }): SqlStatement => [sql, parameters]);
    if (batch.length > 0) await changeItems(db, Place, (file) => runBatch(file, batch));
  },

  /** Gives nothing if the level has none of the fields. */
  constructUpdateQuery(
    planningId: number,
    fields: readonly PlanningFieldUpdate[],
    level: PlanningLevels,
  ): { sql: string; parameters: SqlParameter[] } | undefined {
    const { assignments, values } = planningDbHelper.constructUpdateSet(fields, level);
    if (!assignments) return undefined;
    logDebug('constructUpdateQuery | ', assignments);
    const table = TABLE[level];
    const sql = `UPDATE ${table} SET ${assignments} WHERE ${getPrimaryKeyForTable(table)} = ?`;
    logDebug('constructUpdateQuery | Query =>', sql);
    return { sql, parameters: [...values, planningId] };
  },

  /**
   * Skips fields that the level does not have: with one of them the statement would fail, and the other changes would
   * be lost.
   */
  constructUpdateSet(
    fields: readonly PlanningFieldUpdate[],
    level: PlanningLevels = Place,
  ): { assignments: string; values: SqlParameter[] } {
    const changes = fields.flatMap(({ FieldId, Value }) => {
      const field = PubnubToDbUIMapping[FieldId];
      const column = field && columnsOfLevel[level][field];
      if (!column) return [];
      const value = field === 'PlanningConfig' ? compressParseJson(Value as string) : Value;
      const columns = field === 'Status' ? ['Status', 'ExternalStatus'] : [column];
      return columns.map((name) => ({ column: name, value }));
    });
    return {
      assignments: changes.map(({ column }) => `${column} = ?`).join(', '),
      values: changes.map(({ value }) => value),
    };
  },

  async deleteAllPlanData(db: DbHelper): Promise<void> {
    try {
      await db.recreate();
      logInfo('PlanningDbHelper | deleteAllPlanData - Delete database completed ');
    } catch (error) {
      logError('PlanningDbHelper | deleteAllPlanData - Delete database failed', error);
    }
  },
};

/**
 * Changes the stored items in one transaction. A place that goes back to "not begun" has to be done again, so its jobs
 * and products lose the marks of workflows.
 */
function changeItems(
  db: DbHelper,
  level: PlanningLevels,
  change: (file: DbHelper) => Promise<void>,
): Promise<void> {
  return db.inTransaction(async (file) => {
    if (level !== Place) return change(file);
    const begun = await file.executeQuery(`SELECT PlaceId FROM place WHERE Status NOT IN (${notBegun})`);
    await change(file);
    const ids = getArrayForRows(begun).map(({ PlaceId }) => PlaceId);
    if (ids.length === 0) return;
    const reopened = `SELECT PlaceId FROM place WHERE PlaceId IN (${ids}) AND Status IN (${notBegun})`;
    const unmark = 'SET ExternalStatus = ifnull(Status, ExternalStatus)';
    const ofJobs = `SELECT JobId FROM job WHERE ParentID IN (${reopened})`;
    await file.executeQuery(`UPDATE job ${unmark} WHERE ParentID IN (${reopened})`);
    await file.executeQuery(
      `UPDATE product ${unmark} WHERE ParentID IN (${reopened}) OR ParentID IN (${ofJobs})`,
    );
  });
}

/** The rows whose status or result a workflow has changed, by their ids. There are few. */
async function readMarkedRows(db: DbHelper, level: PlanningLevels): Promise<ReadonlyMap<unknown, SqlRow>> {
  const table = TABLE[level];
  const hasResult = level === Place ? ' OR StatusQp IS NOT SentStatusQp' : '';
  const sql = `SELECT * FROM ${table} WHERE ExternalStatus IS NOT Status${hasResult}`;
  const rows = getArrayForRows(await db.executeQuery(sql));
  return new Map(rows.map((row) => [row[getPrimaryKeyForTable(table)], row]));
}

/** Logs items without a parent. They are kept, since the parent may still come. */
async function logOrphans(db: DbHelper): Promise<void> {
  const result = await db.executeQuery(`
    SELECT PlaceId AS id FROM place WHERE ParentID IS NOT NULL AND ParentID NOT IN (SELECT TripId FROM trip)
    UNION ALL SELECT JobId FROM job WHERE ParentID NOT IN (SELECT PlaceId FROM place)
    UNION ALL SELECT ProductId FROM product
      WHERE ParentID NOT IN (SELECT JobId FROM job) AND ParentID NOT IN (SELECT PlaceId FROM place)`);
  const ids = getArrayForRows(result).map(({ id }) => id);
  if (ids.length > 0) logError('planningDbHelper | not shown, as their parents are unknown: ', ids);
}

/** The item has only those fields for which the row has a value. */
function toTreeItem(row: SqlRow, level: PlanningLevels): Record<string, unknown> {
  const item: Record<string, unknown> = {};
  for (const { field, column } of fieldsOfLevel[level]) {
    const value = row[column];
    if (value !== null && value !== undefined) item[field] = value;
  }
  return item;
}

/** A statement takes at most 999 values. */
function inParts(ids: readonly number[]): (readonly number[])[] {
  const size = 900;
  return Array.from({ length: Math.ceil(ids.length / size) }, (_, part) =>
    ids.slice(part * size, (part + 1) * size),
  );
}

async function runBatch(db: DbHelper, statements: readonly SqlStatement[]): Promise<void> {
  if (statements.length === 0) return;
  await new Promise<void>((resolve, reject) => db.executeSqlBatch(statements, resolve, reject));
}
