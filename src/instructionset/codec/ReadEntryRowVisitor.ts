/*
 * Sets the flags of an entry from the columns of one database row, looked up by name. The
 * inherited `visitEntry` picks the groups of flags that the entry has, so columns for other flags
 * are not looked at and no property is added to an entry that lacks it.
 */
import type { InputEntry } from 'questionpath';
import type { SqlRow } from '@/platform/storage/sql';
import { EntryFlagsVisitor, type ShowOnPlanningFlags } from './EntryFlagsVisitor';

/** Sets the flags of the visited entry from its row of `IS_Entry`, for both platforms. */
export class ReadEntryRowVisitor extends EntryFlagsVisitor {
  constructor(private readonly row: SqlRow) {
    super();
  }

  /**
   * Accepts numbers as well as text, so `1` and `'1'` both end up as true in `getBoolean`. Null
   * and other types give undefined, which counts as false.
   */
  getNumber(value: unknown): number | undefined {
    if (typeof value === 'number') return value;
    return typeof value === 'string' ? Number.parseInt(value, 10) : undefined;
  }

  getBoolean(value: unknown): boolean {
    return this.getNumber(value) === 1;
  }

  protected override visitAutoSelect(entry: Pick<InputEntry, 'autoSelect'>): void {
    entry.autoSelect = this.getBoolean(this.row.AutoSelect);
  }

  protected override visitShowOnPlanning(entry: ShowOnPlanningFlags): void {
    entry.showOnTrip = this.getBoolean(this.row.ShowOnTrip);
    entry.showOnPlace = this.getBoolean(this.row.ShowOnPlace);
    entry.showOnJob = this.getBoolean(this.row.ShowOnJob);
    entry.showOnProduct = this.getBoolean(this.row.ShowOnProduct);
  }

  protected override visitInputEntry(entry: InputEntry): void {
    this.visitAutoSelect(entry);
    entry.canBeEmpty = this.getBoolean(this.row.CanBeEmpty);
    this.visitShowOnPlanning(entry);
  }
}
