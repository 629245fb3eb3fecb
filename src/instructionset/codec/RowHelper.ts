/** Flags and numbers as the instruction-set database keeps them. */
export class RowHelper {
  static fromBoolean(flag: boolean | undefined): 0 | 1 {
    return flag ? 1 : 0;
  }

  static toBoolean(stored: unknown): boolean {
    return RowHelper.toNumber(stored) === 1;
  }

  /** An empty column gives no number: 0 would name the first buffer, text or option. */
  static toNumber(stored: unknown): number {
    if (typeof stored === 'number') return stored;
    return typeof stored === 'string' ? Number.parseFloat(stored) : Number.NaN;
  }
}
