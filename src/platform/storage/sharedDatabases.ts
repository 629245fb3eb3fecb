import type { Database, SqlParameter, SqlResultSet, SqlTransaction, SqlValue } from './sql';

/** An open database file of the platform. Runs one statement at a time. */
export interface SqlConnection {
  run(sql: string, parameters: SqlValue[]): Promise<SqlResultSet>;
  close(): Promise<void>;
}

interface SqlFiles {
  connect(name: string): Promise<SqlConnection>;
  remove(name: string): Promise<void>;
}

interface SharedDatabase {
  connection?: SqlConnection;
  users: number;
  /** Settles when all earlier work on this file is done. */
  tail: Promise<unknown>;
}

/**
 * All callers share one connection to a file, and use it one after the other. With several connections they would find
 * the file locked; without an order their statements would mix.
 */
export function sharedDatabases(files: SqlFiles) {
  const databases = new Map<string, SharedDatabase>();

  function inTurn<Result>(name: string, work: (shared: SharedDatabase) => Promise<Result>): Promise<Result> {
    const shared = databases.get(name) ?? { users: 0, tail: Promise.resolve() };
    databases.set(name, shared);
    const result = shared.tail.then(() => work(shared));
    shared.tail = result.catch(() => undefined);
    return result;
  }

  /** Connects to the file before it is needed. A browser first has to load SQLite and start it in a worker. */
  const wakeDatabase = (name: string): Promise<void> =>
    inTurn(name, async (shared) => {
      shared.connection ??= await files.connect(name);
    });

  async function openDatabase(name: string): Promise<Database> {
    await inTurn(name, async (shared) => {
      shared.connection ??= await files.connect(name);
      shared.users += 1;
    });
    let isOpen = true;
    return {
      transaction: (work) =>
        inTurn(name, async ({ connection }) => {
          if (!isOpen || !connection) throw new Error(`The database ${name} is closed`);
          await runTransaction(connection, work);
        }),
      inTransaction: (work) =>
        inTurn(name, async ({ connection }) => {
          if (!isOpen || !connection) throw new Error(`The database ${name} is closed`);
          return runInTransaction(connection, work);
        }),
      close: () =>
        inTurn(name, async (shared) => {
          if (!isOpen) return;
          isOpen = false;
          shared.users -= 1;
          if (shared.users > 0) return;
          const { connection } = shared;
          shared.connection = undefined;
          await connection?.close();
        }),
    };
  }

  const deleteDatabase = (name: string): Promise<void> =>
    inTurn(name, async (shared) => {
      const { connection } = shared;
      shared.connection = undefined;
      shared.users = 0;
      await connection?.close();
      await files.remove(name);
    });

  return { wakeDatabase, openDatabase, deleteDatabase };
}

/** The statements that begin and end a transaction, or a part of one. */
interface Frame {
  begin: string;
  keep: string;
  undo: readonly string[];
}

const whole: Frame = { begin: 'BEGIN', keep: 'COMMIT', undo: ['ROLLBACK'] };
const part: Frame = {
  begin: 'SAVEPOINT part',
  keep: 'RELEASE part',
  undo: ['ROLLBACK TO part', 'RELEASE part'],
};

/** Resolves to the result of `work` once everything is committed. */
async function runFramed<Result>(
  connection: SqlConnection,
  frame: Frame,
  work: () => Promise<Result>,
): Promise<Result> {
  await connection.run(frame.begin, []);
  try {
    const result = await work();
    await connection.run(frame.keep, []);
    return result;
  } catch (error) {
    try {
      for (const sql of frame.undo) await connection.run(sql, []);
    } catch {
      // After some failures, such as a full disk, SQLite rolls back the whole transaction, and with it all earlier
      // parts.
      if (frame === part) throw new LostTransactionError(error);
    }
    throw error;
  }
}

class LostTransactionError extends Error {
  constructor(cause: unknown) {
    super(`The whole transaction was undone: ${cause}`, { cause });
  }
}

async function runInTransaction<Result>(
  connection: SqlConnection,
  work: (database: Database) => Promise<Result>,
  frame = whole,
): Promise<Result> {
  let tail: Promise<unknown> = Promise.resolve();
  let lost: LostTransactionError | undefined;
  let isOver = false;

  /** The parts of a transaction wait for each other, too. */
  const inTurn = <PartResult>(run: () => Promise<PartResult>): Promise<PartResult> => {
    if (isOver) return Promise.reject(new Error('The transaction is over'));
    const result = tail.then(() => {
      // After a rollback of the whole transaction, a further part would be committed on its own.
      if (lost) throw lost;
      return run();
    });
    tail = result.catch((error) => {
      if (error instanceof LostTransactionError) lost = error;
    });
    return result;
  };

  return runFramed(connection, frame, async () => {
    const [outcome] = await Promise.allSettled([
      work({
        transaction: (run) => inTurn(() => runTransaction(connection, run, part)),
        inTransaction: (run) => inTurn(() => runInTransaction(connection, run, part)),
        close: () => Promise.reject(new Error('A transaction cannot close its database')),
      }),
    ]);
    isOver = true;
    await tail;
    if (lost) throw lost;
    if (outcome.status === 'rejected') throw outcome.reason;
    return outcome.value;
  });
}

interface Statement {
  sql: string;
  parameters: readonly SqlParameter[];
  onSuccess?: (transaction: SqlTransaction, result: SqlResultSet) => void;
  onError?: (error: Error) => void;
}

async function runTransaction(
  connection: SqlConnection,
  work: (transaction: SqlTransaction) => void,
  frame = whole,
): Promise<void> {
  const statements: Statement[] = [];
  let isOver = false;
  const transaction: SqlTransaction = {
    executeSql(sql, parameters = [], onSuccess, onError) {
      if (isOver) throw new Error(`The transaction is over: ${sql}`);
      statements.push({ sql, parameters, onSuccess, onError });
    },
  };
  let done = 0;
  /** The list can grow during the loop, because callbacks add statements. */
  const runWhile = async (isDue: (statement: Statement) => boolean) => {
    for (let statement = statements[done]; statement && isDue(statement); statement = statements[++done]) {
      const result = await runStatement(connection, statement);
      statement.onSuccess?.(transaction, result);
    }
    isOver = done === statements.length;
  };
  try {
    work(transaction);
    // Reading needs no transaction, because nobody else uses the file now. That saves two calls to the platform.
    if (frame === whole) await runWhile(isReading);
    if (!isOver) await runFramed(connection, frame, () => runWhile(() => true));
  } finally {
    isOver = true;
  }
}

const isReading = ({ sql }: Statement) => /^\s*(SELECT\s|PRAGMA user_version;)/i.test(sql);

async function runStatement(connection: SqlConnection, statement: Statement): Promise<SqlResultSet> {
  try {
    return await connection.run(statement.sql, statement.parameters.map(toSqlValue));
  } catch (error) {
    statement.onError?.(error instanceof Error ? error : new Error(String(error)));
    throw error;
  }
}

function toSqlValue(value: SqlParameter): SqlValue {
  if (value === undefined) return null;
  return typeof value === 'boolean' ? Number(value) : value;
}
