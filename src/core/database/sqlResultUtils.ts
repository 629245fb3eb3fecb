import type { SqlParameter, SqlResultSet, SqlRow } from '@/platform/storage/sql';

/** A statement alone, or with its parameters. */
export type SqlStatement = string | readonly [sql: string, parameters?: readonly SqlParameter[]];

/** The schema of this build's database, and the steps that bring an older database up to date. */
export interface SchemaDescription {
  version: number;
  upgrades: {
    /** Creates the whole schema in an empty database. */
    to_latest_version: readonly SqlStatement[];
    /** The statements that lead from the version before to this one. A version without changes needs an empty list. */
    [toVersion: `to_v${number}`]: readonly SqlStatement[];
  };
}

/** `column IN (?,?,?)` for as many values. */
export function createWhereInClause(column: string, count: number): string {
  if (count <= 0) throw new Error('No placeholder');
  return `${column} IN (${Array(count).fill('?').join(',')})`;
}

export function forEachRow(result: SqlResultSet, work: (row: SqlRow, index: number) => void): void {
  for (let index = 0; index < result.rows.length; index += 1) work(result.rows.item(index), index);
}

/** Waits for each call before the next. */
export async function forEachRowAsync(
  result: SqlResultSet,
  work: (row: SqlRow, index: number) => Promise<void>,
): Promise<void> {
  for (let index = 0; index < result.rows.length; index += 1) await work(result.rows.item(index), index);
}

export function getArrayForRows<Row = SqlRow>(result?: SqlResultSet): Row[] {
  const rows: Row[] = [];
  if (result) forEachRow(result, (row) => rows.push(row as Row));
  return rows;
}

type Mapped<Value> = Value | undefined | null | false | 0 | '';

/** Leaves out rows that map to nothing. */
export function getArrayFromResult<Value>(
  result?: SqlResultSet,
  map?: (row: SqlRow) => Mapped<Value>,
): Value[] {
  const values: Value[] = [];
  if (!result || !map) return values;
  forEachRow(result, (row) => {
    const value = map(row);
    if (value) values.push(value);
  });
  return values;
}

/** Maps one row at a time and leaves out rows that map to nothing. */
export async function getArrayFromResultAsync<Value>(
  result?: SqlResultSet,
  map?: (row: SqlRow) => Promise<Mapped<Value>>,
): Promise<Value[]> {
  const values: Value[] = [];
  if (!result || !map) return values;
  await forEachRowAsync(result, async (row) => {
    const value = await map(row);
    if (value) values.push(value);
  });
  return values;
}
