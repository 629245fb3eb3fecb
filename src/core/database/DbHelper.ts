import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { openDatabase } from '@/platform/storage/database';
import type { Database, SqlParameter, SqlResultSet, SqlTransaction } from '@/platform/storage/sql';
import { insertStatements } from './insertStatements';
import type { SchemaDescription, SqlStatement } from './sqlResultUtils';
import { getArrayForRows } from './sqlResultUtils';

type OnResult = (result: SqlResultSet) => void;
type OnError = (error: unknown) => void;

const noRows: SqlResultSet = {
  rows: {
    length: 0,
    item: () => {
      throw new RangeError('No rows');
    },
  },
  rowsAffected: 0,
};

/** One local database file: opens it, brings its schema up to date and runs statements on it. */
export class DbHelper {
  readonly dbName: string;
  readonly upgradeJson: SchemaDescription;
  readonly logQueries: boolean;
  db?: Database;

  constructor(dbName: string, upgradeJson: SchemaDescription, logQueries = true) {
    this.dbName = dbName;
    this.upgradeJson = upgradeJson;
    // Not for the instruction set, which takes tens of thousands of statements.
    this.logQueries = logQueries && dbName !== 'questionPath.db';
  }

  log(level: 'info' | 'error', ...parts: unknown[]): void {
    logger.log(level, LogFeatures.GENERAL, `dbHelper | ${this.dbName} | `, ...parts);
  }

  logInfo(...parts: unknown[]): void {
    this.log('info', ...parts);
  }

  logError(...parts: unknown[]): void {
    this.log('error', ...parts);
  }

  /** A place for a breakpoint at every statement; nothing is written here. */
  logDebug(..._parts: unknown[]): void {}

  async initDb(): Promise<string> {
    try {
      this.db = await openDatabase(this.dbName);
    } catch (error) {
      this.logError('Error opening database: ', error);
      throw error;
    }
    this.logInfo('Successfully opened database');
    const version = await this.readVersion();
    this.logInfo('Current db version: ', version, ', expected version: ', this.upgradeJson.version);
    if (version >= this.upgradeJson.version) return 'Database initialized';
    return new Promise((resolve, reject) => this.upgradeDb(version, resolve, reject));
  }

  private async readVersion(): Promise<number> {
    let version = 0;
    try {
      await this.open().transaction((transaction) =>
        transaction.executeSql('PRAGMA user_version;', [], (_transaction, result) => {
          version = Number(result.rows.item(0).user_version);
        }),
      );
    } catch (error) {
      this.logError('initDb - get version failed with error: ', error);
      throw error;
    }
    return version;
  }

  /** Everything runs in one transaction, the new version included, so a failed upgrade can be tried again. */
  upgradeDb(currentVersion: number, resolve: (answer: string) => void, reject: OnError): void {
    const { version } = this.upgradeJson;
    const statements = [...this.upgradeStatements(currentVersion), `PRAGMA user_version = ${version}`];
    try {
      this.executeSqlBatch(
        statements,
        () => {
          this.logInfo('upgrade successful.');
          resolve(`Database upgraded to version ${version}`);
        },
        (error) => {
          this.logError('upgradeDb Err - ', error);
          reject(error);
        },
      );
    } catch (error) {
      this.logError('upgradeDb Error - ', error);
      reject(error);
    }
  }

  private upgradeStatements(currentVersion: number): SqlStatement[] {
    const { version, upgrades } = this.upgradeJson;
    if (currentVersion === 0) {
      this.logInfo('create db structure for version', version);
      return [...upgrades.to_latest_version];
    }
    this.logInfo('upgrade from ', currentVersion, ' to ', version);
    const statements: SqlStatement[] = [];
    for (let next = currentVersion + 1; next <= version; next += 1) {
      const list = upgrades[`to_v${next}`];
      if (!list) break;
      statements.push(...list);
    }
    return statements;
  }

  /** Deletes all rows. Resolves with the deletes, which are still running. */
  async deleteDBContents(): Promise<Promise<SqlResultSet>[]> {
    try {
      const result = await this.executeQuery("SELECT name FROM sqlite_master WHERE type='table'");
      const tables = getArrayForRows<{ name: string }>(result);
      logger.info(LogFeatures.QUESTIONPATH, 'QuestionPathDAL | prepareNewVersion.', toLogText(tables));
      const names = tables.map((table) => table.name);
      logger.info(LogFeatures.QUESTIONPATH, 'QuestionPathDAL | recreate. tables: ', names.join(','));
      const deletes = names.map((name) => {
        const sql = `DELETE FROM ${name}`;
        logger.info(LogFeatures.QUESTIONPATH, 'QuestionPathDAL | prepareNewVersion. ', sql);
        return this.executeQuery(sql);
      });
      logger.info(LogFeatures.QUESTIONPATH, 'QuestionPathDAL | deleteDB allPromises: ');
      return deletes;
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'QuestionPathDAL | prepareNewVersion. error: ', error);
      return Promise.reject(true);
    }
  }

  /** Empties every table; the tables stay. */
  async recreate(): Promise<void> {
    const deletes = await this.deleteDBContents();
    logger.info(LogFeatures.QUESTIONPATH, 'DBHelper | allPromises: ');
    if (deletes.length === 0) return;
    const outcomes = await Promise.allSettled(deletes);
    const failed = outcomes.find((outcome) => outcome.status === 'rejected');
    if (failed) {
      logger.error(LogFeatures.QUESTIONPATH, 'dbHelper | error while DB recreate: ', failed.reason);
    } else {
      this.logInfo('All table contents deleted');
    }
  }

  executeTransaction(
    work: (transaction: SqlTransaction) => void,
    onSuccess?: () => void,
    onError?: OnError,
  ): void {
    this.open()
      .transaction(work)
      .then(
        () => onSuccess?.(),
        (error) => onError?.(error),
      );
  }

  /**
   * Keeps everything that `work` does through the helper that it gets, or nothing when `work` rejects. All other
   * helpers of the file wait until then, so `work` must not use one of them.
   */
  async inTransaction<Result>(work: (helper: DbHelper) => Promise<Result>): Promise<Result> {
    return this.open().inTransaction((db) => {
      const helper = new DbHelper(this.dbName, this.upgradeJson, this.logQueries);
      helper.db = db;
      return work(helper);
    });
  }

  /** Resolves with the result of the last statement. Either all rows are kept or none. */
  async insertRows(
    table: string,
    columns: readonly string[],
    values: readonly SqlParameter[],
    orReplace = false,
  ): Promise<SqlResultSet> {
    let inserted = noRows;
    let failure: unknown;
    try {
      await this.open().transaction((transaction) => {
        const keep = (result: SqlResultSet) => {
          inserted = result;
        };
        const fail = (error: unknown) => {
          failure = error;
        };
        this.insertRowsWithTransaction(transaction, table, columns, values, keep, fail, orReplace);
      });
      if (failure) throw failure;
      return inserted;
    } catch (error) {
      this.logError(`insertRows in table ${table} failed: `, error);
      throw error;
    }
  }

  insertRowsWithTransaction(
    transaction: SqlTransaction,
    table: string,
    columns: readonly string[],
    values: readonly SqlParameter[],
    resolve: OnResult,
    reject: OnError,
    orReplace = false,
  ): void {
    const fail = (error: unknown) => {
      this.logError(`insert in table ${table} failed with reason: `, error);
      reject(error);
    };
    try {
      const statements = insertStatements(table, columns, values, orReplace);
      if (statements.length === 0) resolve(noRows);
      for (const [index, { sql, parameters }] of statements.entries()) {
        if (this.logQueries) this.logDebug('insertInternal query: ', sql, ', params:', parameters);
        const isLast = index === statements.length - 1;
        transaction.executeSql(
          sql,
          parameters,
          (_transaction, result) => {
            if (isLast) resolve(result);
          },
          fail,
        );
      }
    } catch (error) {
      fail(error);
    }
  }

  async executeQuery(sql: string, params: readonly SqlParameter[] = []): Promise<SqlResultSet> {
    let result = noRows;
    await this.open().transaction((transaction) => {
      const keep = (answer: SqlResultSet) => {
        result = answer;
      };
      this.executeQueryWithTransaction(transaction, sql, params, keep);
    });
    return result;
  }

  executeQueryWithTransaction(
    transaction: SqlTransaction,
    sql: string,
    params: readonly SqlParameter[] = [],
    resolve?: OnResult,
    reject?: OnError,
  ): void {
    if (this.logQueries) this.logDebug('Query: ', sql, ', params: ', params, ', resolve: ', Boolean(resolve));
    transaction.executeSql(
      sql,
      params,
      (_transaction, result) => {
        if (this.logQueries) this.logDebug('ExecuteQuery with result: ', result);
        resolve?.(result);
      },
      (error) => {
        this.logError('ExecuteQuery failed with error: ', error, ', query: ', sql);
        reject?.(error);
      },
    );
  }

  async closeDb(): Promise<void> {
    try {
      await this.open().close();
      this.logInfo('closeDB - Success: ');
    } catch (error) {
      this.logError('closeDB - Error: ', error);
      throw error;
    }
  }

  /** Runs the statements in order. When one fails nothing of them is kept. */
  executeSqlBatch(statements: readonly SqlStatement[], onSuccess?: () => void, onError?: OnError): void {
    let firstError: unknown;
    this.executeTransaction(
      (transaction) => {
        for (const [index, statement] of statements.entries()) {
          const [sql, parameters = []] = typeof statement === 'string' ? [statement] : statement;
          transaction.executeSql(sql, parameters, undefined, (error) => {
            firstError ??= error;
            // Texts are not logged: some of them are messages between drivers.
            const shown = parameters.map((parameter) => (typeof parameter === 'string' ? '...' : parameter));
            this.logError(
              `executeBatch - statement(index: ${index}, query: ${sql} ,params: ${toLogText(shown)}`,
              ') failed with error:',
              error,
              ', firstError: ',
              firstError,
            );
          });
        }
      },
      onSuccess,
      (error) => onError?.(firstError ?? error),
    );
  }

  private open(): Database {
    if (!this.db) throw new Error(`The database ${this.dbName} is not open`);
    return this.db;
  }
}
