/*
 * Checks schema upgrades, bulk inserts, batches and transactions by running SQL through `DbHelper`
 * and reading the tables back. The tests share one database name, and the database is deleted
 * after each of them, so they have to run one after another. Several helpers opened on that name
 * see the same data, which lets a test upgrade through one helper and look through another.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import { deleteDatabase } from '@/platform/storage/database';
import type { SqlTransaction } from '@/platform/storage/sql';
import { DbHelper } from './DbHelper';
import type { SchemaDescription } from './sqlResultUtils';
import { getArrayForRows } from './sqlResultUtils';

const name = 'trips.db';
const firstSchema: SchemaDescription = {
  version: 1,
  upgrades: { to_latest_version: ['create table trip (id integer primary key, place text unique)'] },
};
/**
 * A database at version 1 runs `to_v2` alone, and a new one runs `to_latest_version` alone.
 * `to_v1` is not valid SQL, so running it by mistake fails the test. The row that `to_v2` inserts
 * shows which way was taken: an upgraded database has Gouda, a new one is empty.
 */
const secondSchema: SchemaDescription = {
  version: 2,
  upgrades: {
    to_v1: ['this list would fail'],
    to_v2: ['alter table trip add column km int', ['insert into trip values (1, ?, ?)', ['Gouda', 12]]],
    to_latest_version: ['create table trip (id integer primary key, place text unique, km int)'],
  },
};

async function open(schema: SchemaDescription): Promise<DbHelper> {
  const helper = new DbHelper(name, schema);
  await helper.initDb();
  return helper;
}

const rowsOf = async (helper: DbHelper, sql: string) => getArrayForRows(await helper.executeQuery(sql));
/**
 * SQLite keeps this number in the database file itself, so it can be read through whichever helper
 * is open.
 */
const versionOf = async (helper: DbHelper) => (await rowsOf(helper, 'PRAGMA user_version'))[0]?.user_version;

// The promise is returned so that the deletion is finished before the next test opens the name.
afterEach(() => deleteDatabase(name));

test('a new database gets the whole schema at once, an older one only the steps that it lacks', async () => {
  const first = new DbHelper(name, firstSchema);
  expect(await first.initDb()).toBe('Database upgraded to version 1');
  expect(await new DbHelper(name, secondSchema).initDb()).toBe('Database upgraded to version 2');

  expect(await rowsOf(first, 'select * from trip')).toEqual([{ id: 1, place: 'Gouda', km: 12 }]);
  expect(await versionOf(first)).toBe(2);
  // A schema older than the database is accepted, and the version is not lowered.
  expect(await new DbHelper(name, firstSchema).initDb()).toBe('Database initialized');
  expect(await versionOf(first)).toBe(2);

  await deleteDatabase(name);
  const fresh = await open(secondSchema);
  expect(await rowsOf(fresh, 'select * from trip')).toEqual([]);
  expect(await versionOf(fresh)).toBe(2);
});

test('a failed upgrade leaves version and schema as they were', async () => {
  const first = await open(firstSchema);
  // The first statement of `to_v2` succeeds and the second fails, so the new column has to be
  // rolled back too.
  const broken: SchemaDescription = {
    version: 2,
    upgrades: { ...secondSchema.upgrades, to_v2: ['alter table trip add column km int', 'alter nothing'] },
  };
  await expect(new DbHelper(name, broken).initDb()).rejects.toThrow('syntax error');

  expect(await versionOf(first)).toBe(1);
  // Two values fit only a table of two columns, which proves that `km` is gone. The row then takes
  // id 1, so the good upgrade fails on its own insert, which shows that `to_v2` was tried again.
  await first.executeQuery("insert into trip values (1, 'Gouda')");
  expect(await new DbHelper(name, secondSchema).initDb().catch(String)).toContain('UNIQUE');
});

test('many rows go in with at most 999 parameters a statement, all or none', async () => {
  const helper = await open({
    version: 1,
    upgrades: { to_latest_version: [`create table wide (${'abcdefghi'.split('').join(',')})`] },
  });
  const columns = 'abcdefghi'.split('');
  const issued: number[] = [];
  // Notes how many rows each statement carries, then passes the call on unchanged.
  const listen = (transaction: SqlTransaction): SqlTransaction => ({
    executeSql: (sql, parameters, ...callbacks) => {
      issued.push((parameters?.length ?? 0) / columns.length);
      transaction.executeSql(sql, parameters, ...callbacks);
    },
  });
  const values = Array.from({ length: 250 * 9 }, (_, index) => index);
  const result = await new Promise((resolve, reject) =>
    helper.executeTransaction((transaction) =>
      helper.insertRowsWithTransaction(listen(transaction), 'wide', columns, values, resolve, reject),
    ),
  );

  // Nine columns allow 999 / 9 = 111 rows a statement, so 250 rows are split into 111, 111 and 28.
  // The result handed back is that of the last statement.
  expect(issued).toEqual([111, 111, 28]);
  expect(result).toMatchObject({ insertId: 250, rowsAffected: 28 });
  // Row ids start at 1 and the values at 0, so row 250 begins with 249 * 9 = 2241.
  expect(await rowsOf(helper, 'select a from wide where rowid = 250')).toEqual([{ a: 249 * 9 }]);
});

test('an insert that cannot be done whole writes nothing', async () => {
  const helper = await open(firstSchema);
  await expect(helper.insertRows('trip', ['place'], ['Gouda', 'Delft', 'Gouda'])).rejects.toThrow('UNIQUE');
  await expect(helper.insertRows('trip', ['id', 'place'], [1, 'Gouda', 2])).rejects.toThrow('whole rows');
  await expect(helper.insertRows('trip', [], ['Gouda'])).rejects.toThrow('No columns specified.');
  // With 1000 columns not even one row fits into 999 parameters.
  await expect(helper.insertRows('trip', Array(1000).fill('id'), Array(1000).fill(1))).rejects.toThrow(
    '1000',
  );
  expect((await helper.insertRows('trip', ['id'], [])).rows.length).toBe(0);
  expect(await rowsOf(helper, 'select * from trip')).toEqual([]);

  await helper.insertRows('trip', ['id', 'place'], [1, 'Gouda']);
  // The last argument makes a row with a known key replace the old one, where otherwise the insert
  // would fail.
  await helper.insertRows('trip', ['id', 'place'], [1, 'Delft'], true);
  expect(await rowsOf(helper, 'select * from trip')).toEqual([{ id: 1, place: 'Delft' }]);
});

test('a batch reports its first failed statement and keeps nothing', async () => {
  const log = vi.spyOn(logger, 'log');
  const helper = await open(firstSchema);
  // Resolves on failure too, so that the error can be examined like a result.
  const run = (statements: Parameters<DbHelper['executeSqlBatch']>[0]) =>
    new Promise((resolve) => helper.executeSqlBatch(statements, () => resolve('done'), resolve));

  expect(
    await run([
      "insert into trip values (1, 'Gouda')",
      ['insert into trap values (?, ?)', [2, 'I am ill']],
      'nonsense',
    ]),
  ).toMatchObject({ message: expect.stringContaining('trap') });
  const logged = log.mock.calls.flat().join(' ');
  // The index counts from 0. Texts among the parameters are masked while numbers stay readable, so
  // message contents do not reach the log.
  expect(logged).toContain('index: 1, query: insert into trap values (?, ?) ,params: [2,"..."]');
  expect(logged).not.toContain('ill');
  expect(await rowsOf(helper, 'select * from trip')).toEqual([]);
  expect(await run([["insert into trip values (1, 'Gouda')"]])).toBe('done');
});

test('calls side by side do not mix their transactions', async () => {
  const helper = await open(firstSchema);
  // All four start without waiting for each other. The second 'Gouda' breaks the unique place, and
  // its rollback must not take 'Delft' or 'Leiden' with it.
  const outcomes = await Promise.allSettled(
    ['Gouda', 'Delft', 'Gouda', 'Leiden'].map((place) => helper.insertRows('trip', ['place'], [place])),
  );
  expect(outcomes.map((outcome) => outcome.status)).toEqual([
    'fulfilled',
    'fulfilled',
    'rejected',
    'fulfilled',
  ]);
  expect(await rowsOf(helper, 'select place from trip order by id')).toEqual([
    { place: 'Gouda' },
    { place: 'Delft' },
    { place: 'Leiden' },
  ]);
});

test('emptying a database keeps its tables and its version', async () => {
  const helper = await open(firstSchema);
  await helper.insertRows('trip', ['place'], ['Gouda', 'Delft']);
  await helper.recreate();
  expect(await rowsOf(helper, 'select * from trip')).toEqual([]);
  expect(await versionOf(helper)).toBe(1);
});

test('a database that is not open refuses every call', async () => {
  const helper = new DbHelper(name, firstSchema);
  await expect(helper.executeQuery('select 1')).rejects.toThrow('not open');
  await expect(helper.insertRows('trip', ['id'], [1])).rejects.toThrow('not open');
  // `recreate` rejects with the value true, not with an Error.
  await expect(helper.recreate()).rejects.toBe(true);
  // This one throws at once instead of returning a promise, hence the wrapping function.
  expect(() => helper.executeSqlBatch([])).toThrow('not open');
});

test('calls inside a transaction are kept together or not at all', async () => {
  const helper = await open(firstSchema);
  const replaceAll = (places: string[], failure?: Error) =>
    helper.inTransaction(async (inner) => {
      // Calls on `inner` belong to the open transaction, so a later failure also brings back the
      // rows that were emptied here.
      await inner.recreate();
      await inner.insertRows('trip', ['place'], places);
      if (failure) throw failure;
    });
  await replaceAll(['Gouda', 'Delft']);
  await expect(replaceAll(['Breda'], new Error('interrupted'))).rejects.toThrow('interrupted');
  await expect(replaceAll(['Breda', 'Breda'])).rejects.toThrow('UNIQUE');
  expect(await rowsOf(helper, 'select place from trip order by id')).toEqual([
    { place: 'Gouda' },
    { place: 'Delft' },
  ]);
});
