import { afterEach, describe, expect, it } from 'vitest';
import { deleteDatabase, openDatabase } from './database';
import type { Database, SqlRow } from './sql';

afterEach(() => deleteDatabase('trips.db'));

async function openTrips(): Promise<Database> {
  const database = await openDatabase('trips.db');
  await database.transaction((sql) =>
    sql.executeSql('CREATE TABLE IF NOT EXISTS trips (id INTEGER PRIMARY KEY, name TEXT)'),
  );
  return database;
}

async function readNames(database: Database): Promise<unknown[]> {
  const rows: SqlRow[] = [];
  await database.transaction((sql) =>
    sql.executeSql('SELECT name FROM trips ORDER BY id', [], (_sql, result) => {
      for (let index = 0; index < result.rows.length; index++) rows.push(result.rows.item(index));
    }),
  );
  return rows.map((row) => row.name);
}

describe('a database', () => {
  it('reports inserted ids and changed rows, and stores flags and missing values', async () => {
    const database = await openTrips();
    const results: unknown[] = [];
    await database.transaction((sql) => {
      sql.executeSql('INSERT INTO trips (name) VALUES (?)', [true], (_sql, { insertId }) =>
        results.push(insertId),
      );
      sql.executeSql('INSERT INTO trips (name) VALUES (?)', [undefined]);
      sql.executeSql('UPDATE trips SET id = id + 10', [], (_sql, { rowsAffected }) =>
        results.push(rowsAffected),
      );
    });
    expect(results).toEqual([1, 2]);
    expect(await readNames(database)).toEqual(['1', null]);
  });

  it('runs statements from a callback behind those handed over before', async () => {
    const database = await openTrips();
    const insert = 'INSERT INTO trips (name) VALUES (?)';
    await database.transaction((sql) => {
      sql.executeSql(insert, ['first'], () => sql.executeSql(insert, ['third']));
      sql.executeSql(insert, ['second']);
    });
    expect(await readNames(database)).toEqual(['first', 'second', 'third']);
  });

  it('undoes the whole transaction when one statement or callback fails', async () => {
    const database = await openTrips();
    const errors: Error[] = [];
    const failing = database.transaction((sql) => {
      sql.executeSql("INSERT INTO trips (name) VALUES ('lost')");
      sql.executeSql('INSERT INTO nowhere VALUES (1)', [], undefined, (error) => errors.push(error));
      sql.executeSql("INSERT INTO trips (name) VALUES ('never run')");
    });
    await expect(failing).rejects.toThrow('nowhere');
    expect(errors).toHaveLength(1);
    const throwing = database.transaction((sql) =>
      sql.executeSql("INSERT INTO trips (name) VALUES ('lost')", [], () => {
        throw new Error('the caller failed');
      }),
    );
    await expect(throwing).rejects.toThrow('the caller failed');
    expect(await readNames(database)).toEqual([]);
  });

  it('undoes what was written after a reading, when a later reading fails', async () => {
    const database = await openTrips();
    const failing = database.transaction((sql) =>
      sql.executeSql('SELECT id FROM trips', [], () => {
        sql.executeSql("INSERT INTO trips (name) VALUES ('lost')");
        sql.executeSql('SELECT id FROM nowhere');
      }),
    );
    await expect(failing).rejects.toThrow('nowhere');
    expect(await readNames(database)).toEqual([]);
  });

  it('keeps transactions apart that are asked for at the same time through two openings', async () => {
    const [one, two] = await Promise.all([openTrips(), openTrips()]);
    const failing = one.transaction((sql) => {
      sql.executeSql("INSERT INTO trips (name) VALUES ('one')", [], () => sql.executeSql('broken'));
    });
    const working = two.transaction((sql) => sql.executeSql("INSERT INTO trips (name) VALUES ('two')"));
    await expect(failing).rejects.toThrow();
    await working;
    await one.close();
    expect(await readNames(two)).toEqual(['two']);
    await expect(one.transaction(() => undefined)).rejects.toThrow('closed');
  });

  it('keeps a group of transactions whole or not at all, and lets one of them fail alone', async () => {
    const database = await openTrips();
    const insert = (to: Database, name: string) =>
      to.transaction((sql) => sql.executeSql('INSERT INTO trips (name) VALUES (?)', [name]));
    const kept = await database.inTransaction(async (inner) => {
      await insert(inner, 'one');
      await expect(
        inner.transaction((sql) => {
          sql.executeSql("INSERT INTO trips (name) VALUES ('lost')");
          sql.executeSql('broken');
        }),
      ).rejects.toThrow();
      await expect(
        inner.inTransaction(async (innermost) => {
          await insert(innermost, 'lost too');
          throw new Error('given up');
        }),
      ).rejects.toThrow('given up');
      await Promise.all([insert(inner, 'two'), insert(inner, 'three')]);
      return 'done';
    });
    expect(kept).toBe('done');

    let leaked: Database | undefined;
    const failing = database.inTransaction(async (inner) => {
      leaked = inner;
      await insert(inner, 'never kept');
      throw new Error('the caller failed');
    });
    const waiting = insert(database, 'four');
    await expect(failing).rejects.toThrow('the caller failed');
    await waiting;
    expect(await readNames(database)).toEqual(['one', 'two', 'three', 'four']);
    await expect(insert(leaked!, 'too late')).rejects.toThrow('over');
  });

  it('keeps nothing of a group when the database itself has undone it', async () => {
    const database = await openTrips();
    const failing = database.inTransaction(async (inner) => {
      await inner.transaction((sql) => sql.executeSql("INSERT INTO trips (name) VALUES ('lost')"));
      // A full disk has the same effect.
      const undone = inner.transaction((sql) =>
        sql.executeSql("INSERT OR ROLLBACK INTO trips (id, name) VALUES (1, 'again')"),
      );
      await undone.catch(() => undefined);
      await inner.transaction((sql) => sql.executeSql("INSERT INTO trips (name) VALUES ('alone')"));
    });
    await expect(failing).rejects.toThrow('undone');
    expect(await readNames(database)).toEqual([]);
  });
});
