import type { SqlValue } from '../../platform/sql';

/** How flags and numbers stand in the rows of the instruction set. */
export const RowHelper = {
  fromBoolean(flag: boolean | undefined): 0 | 1 {
    return flag ? 1 : 0;
  },

  toBoolean(stored: SqlValue | undefined): boolean {
    return RowHelper.toNumber(stored) === 1;
  },

  /** Not-a-number for an empty column: 0 would be the number of a buffer. */
  toNumber(stored: SqlValue | undefined): number {
    return stored === null || stored === '' ? Number.NaN : Number(stored);
  },
};
