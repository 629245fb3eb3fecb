/** Converts the flags and numbers of the instruction-set database. */
export class RowHelper {
  static fromBoolean(flag: boolean | undefined): 0 | 1 {
    return flag ? 1 : 0;
  }

  static toBoolean(stored: unknown): boolean {
    return RowHelper.toNumber(stored) === 1;
  }

  /** NaN for an empty column: 0 would stand for the first buffer, text or option. */
  static toNumber(stored: unknown): number {
    if (typeof stored === 'number') return stored;
    return typeof stored === 'string' ? Number.parseFloat(stored) : Number.NaN;
  }
}
