import { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import type { SqlParameter, SqlResultSet, SqlTransaction } from '@/platform/storage/sql';
import { questionPathFiles } from './questionPathFiles';
import { questionPathSchema, questionPathSchema_V2 } from './questionPathSchema';

/** The database of the instruction set. All calls fail before `initDb`, and after it has failed. */
export class QuestionPathDbHelper {
  dbHelper?: DbHelper;

  constructor(dbHelper?: DbHelper) {
    this.dbHelper = dbHelper;
  }

  /** Resolves to undefined when the file cannot be opened. */
  async initDb(fileName: string = questionPathFiles.v1): Promise<DbHelper | undefined> {
    logger.info(LogFeatures.QUESTIONPATH, 'QuestionPathDbHelper | initDb() | dB name: ', fileName);
    const schema = fileName === questionPathFiles.v1 ? questionPathSchema : questionPathSchema_V2;
    this.dbHelper = new DbHelper(fileName, schema);
    try {
      const answer = await this.dbHelper.initDb();
      logger.debug(LogFeatures.QUESTIONPATH, 'QuestionPathDbHelper | init successful: ', answer);
      return this.dbHelper;
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'QuestionPathDbHelper | init failed: ', error);
      return undefined;
    }
  }

  recreate(): Promise<void> {
    return this.open().recreate();
  }

  deleteDBContents(): Promise<Promise<SqlResultSet>[]> {
    return this.open().deleteDBContents();
  }

  closeDb(): Promise<void> {
    return this.open().closeDb();
  }

  executeTransaction(
    work: (transaction: SqlTransaction) => void,
    onSuccess?: () => void,
    onError?: (error: unknown) => void,
  ): void {
    this.open().executeTransaction(work, onSuccess, onError);
  }

  /** Runs `work` in a transaction: everything that it does with its argument is kept, or nothing when it rejects. */
  async inTransaction<Result>(work: (helper: QuestionPathDbHelper) => Promise<Result>): Promise<Result> {
    return this.open().inTransaction((dbHelper) => work(new QuestionPathDbHelper(dbHelper)));
  }

  async executeQuery(statement: string, parameters: readonly SqlParameter[] = []): Promise<SqlResultSet> {
    try {
      return await this.open().executeQuery(statement, parameters);
    } catch (error) {
      logger.info(
        LogFeatures.QUESTIONPATH,
        'QuestionPathDbHelper | executeQuery(), query: ',
        statement,
        ', params: ',
        toLogText(parameters),
        ', failed with error:',
        error,
      );
      throw error;
    }
  }

  executeQueryWithTransaction(
    transaction: SqlTransaction,
    statement: string,
    parameters: readonly SqlParameter[],
    resolve?: (result: SqlResultSet) => void,
    reject?: (error: unknown) => void,
  ): void {
    this.open().executeQueryWithTransaction(transaction, statement, parameters, resolve, reject);
  }

  async insertRows(
    table: string,
    columns: readonly string[],
    values: readonly SqlParameter[],
  ): Promise<SqlResultSet> {
    return this.open().insertRows(table, columns, values);
  }

  insertRowsWithTransaction(
    transaction: SqlTransaction,
    table: string,
    columns: readonly string[],
    values: readonly SqlParameter[],
    resolve: (result: SqlResultSet) => void,
    reject: (error: unknown) => void,
  ): void {
    this.open().insertRowsWithTransaction(transaction, table, columns, values, resolve, reject);
  }

  upgradeDb(
    currentVersion: number,
    resolve: (answer: string) => void,
    reject: (error: unknown) => void,
  ): void {
    this.open().upgradeDb(currentVersion, resolve, reject);
  }

  private open(): DbHelper {
    if (!this.dbHelper) throw new Error('The database of the instruction set is not open');
    return this.dbHelper;
  }
}
