import type { SqlParameter } from '@/platform/storage/sql';

/** Turns a record of the instruction set into a row of its table. */
export interface RowFormat<Item> {
  table: string;
  columns: readonly string[];
  valuesOf(item: Item): SqlParameter[];
  /** The position of the column `VersionId`, which only the fleet platform has. */
  versionAt: 0 | 1;
}
