export type SqlValue = string | number | null | Uint8Array;
/**
 * What callers may hand over: flags become 0 and 1, a missing value becomes NULL. Hand a text over for a text
 * column: some phones write the number 1 there as "1.0".
 */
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
   * Statements run in the order in which they are handed over, also those handed over from a callback. One
   * failed statement undoes the whole transaction.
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
   * Runs `work` and every statement that it hands over in one transaction. Transactions of one database wait
   * for each other. Resolves when the transaction is committed; rejects with the first error when it was undone.
   */
  transaction(work: (transaction: SqlTransaction) => void): Promise<void>;
  /**
   * Keeps everything that `work` does through the database it is handed, or nothing when `work` rejects. Each
   * transaction in there may still fail alone. Other users of the file wait, so `work` must not wait for them.
   */
  inTransaction<Result>(work: (database: Database) => Promise<Result>): Promise<Result>;
  close(): Promise<void>;
}
