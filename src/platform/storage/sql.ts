export type SqlValue = string | number | null | Uint8Array;
/** Flags are stored as 0 and 1, undefined as NULL. Text columns need a text: some phones store a number 1 as "1.0". */
export type SqlParameter = SqlValue | boolean | undefined;
export type SqlRow = Record<string, SqlValue>;

export interface SqlResultSet {
  rows: { length: number; item(index: number): SqlRow };
  rowsAffected: number;
  /** The id of the last inserted row. */
  insertId?: number;
}

export interface SqlTransaction {
  /**
   * Runs the statements in the order in which they were added, including those that a callback adds. When one fails,
   * the whole transaction is rolled back.
   */
  executeSql(
    sql: string,
    parameters?: readonly SqlParameter[],
    onSuccess?: (transaction: SqlTransaction, result: SqlResultSet) => void,
    onError?: (error: Error) => void,
  ): void;
}

export interface Database {
  /**
   * Runs `work` and all statements that it adds in one transaction. Transactions of one database wait for each other.
   * Resolves when the transaction is committed, and rejects with the first error when it was rolled back.
   */
  transaction(work: (transaction: SqlTransaction) => void): Promise<void>;
  /**
   * Runs `work` in a transaction: everything that it does with its argument is kept, or nothing when it rejects. A
   * single transaction inside it can still fail alone. Other users of the file wait, so `work` must not wait for them.
   */
  inTransaction<Result>(work: (database: Database) => Promise<Result>): Promise<Result>;
  close(): Promise<void>;
}
