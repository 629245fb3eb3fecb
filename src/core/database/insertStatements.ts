import type { SqlParameter } from '@/platform/storage/sql';

const maxParametersPerStatement = 999;

interface InsertStatement {
  sql: string;
  parameters: readonly SqlParameter[];
}

/** The fewest statements that insert all rows. `values` holds the rows one after another. */
export function insertStatements(
  table: string,
  columns: readonly string[] | undefined,
  values: readonly SqlParameter[],
  orReplace: boolean,
): InsertStatement[] {
  if (!columns || columns.length === 0) throw new Error('No columns specified.');
  const rowsPerStatement = Math.floor(maxParametersPerStatement / columns.length);
  if (rowsPerStatement === 0) throw new Error(`Too many columns: ${columns.length}`);
  if (values.length % columns.length !== 0) {
    throw new Error(`${values.length} values do not fill whole rows of ${columns.length} columns`);
  }
  const verb = orReplace ? 'INSERT OR REPLACE INTO' : 'INSERT INTO';
  const row = `(${columns.map(() => '?').join(',')})`;
  const valuesPerStatement = rowsPerStatement * columns.length;
  const statements: InsertStatement[] = [];
  for (let start = 0; start < values.length; start += valuesPerStatement) {
    const parameters = values.slice(start, start + valuesPerStatement);
    const rows = Array(parameters.length / columns.length).fill(row);
    statements.push({ sql: `${verb} ${table} (${columns.join(',')}) values ${rows.join(',')};`, parameters });
  }
  return statements;
}
