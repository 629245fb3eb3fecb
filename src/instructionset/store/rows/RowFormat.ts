import type { SqlParameter } from '@/platform/storage/sql';

/** How a record of the instruction set becomes a row of its table. */
export interface RowFormat<Item> {
  table: string;
  columns: readonly string[];
  valuesOf(item: Item): SqlParameter[];
  /** The place at which the second generation has its column `VersionId`. */
  versionAt: 0 | 1;
}
