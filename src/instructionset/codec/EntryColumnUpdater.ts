/*
 * Copies the flags of an entry, as 0 or 1, into an array of row values at the places the enum
 * gives. The inherited `visitEntry` chooses the path: an input entry goes to the visit for all six
 * flags, another entry to the visit of each group it has. Places of flags that the entry lacks
 * keep what the caller put there.
 */
import type { InputEntry } from 'questionpath';
import type { SqlParameter } from '@/platform/storage/sql';
import { EntryFlagsVisitor, type ShowOnPlanningFlags } from './EntryFlagsVisitor';
import { RowHelper } from './RowHelper';

/** The positions of the values in a row of `IS_Entry`. The stored row has one more, `ProductAltTextId`. */
export enum Column {
  EntryId = 0,
  InstructionType = 1,
  TextId = 2,
  AutoSelect = 3,
  CanBeEmpty = 4,
  ShowOnTrip = 5,
  ShowOnPlace = 6,
  ShowOnJob = 7,
  ShowOnProduct = 8,
  PlaceAltTextId = 9,
  JobAltTextId = 10,
  ProductAltTextId = 11,
  ReportTypeInstruction = 12,
}

/** Writes the flags of the visited entry into its row of `IS_Entry`. */
export class EntryColumnUpdater extends EntryFlagsVisitor {
  /**
   * The caller's own array, changed in place, so the caller sees the flags without asking for a
   * result.
   */
  constructor(public readonly values: SqlParameter[]) {
    super();
  }

  protected override visitAutoSelect(entry: Pick<InputEntry, 'autoSelect'>): void {
    // An undefined flag is stored as 0, the same as false.
    this.values[Column.AutoSelect] = RowHelper.fromBoolean(entry.autoSelect);
  }

  protected override visitShowOnPlanning(entry: ShowOnPlanningFlags): void {
    this.values[Column.ShowOnTrip] = RowHelper.fromBoolean(entry.showOnTrip);
    this.values[Column.ShowOnPlace] = RowHelper.fromBoolean(entry.showOnPlace);
    this.values[Column.ShowOnJob] = RowHelper.fromBoolean(entry.showOnJob);
    this.values[Column.ShowOnProduct] = RowHelper.fromBoolean(entry.showOnProduct);
  }

  protected override visitInputEntry(entry: InputEntry): void {
    this.visitAutoSelect(entry);
    this.values[Column.CanBeEmpty] = RowHelper.fromBoolean(entry.canBeEmpty);
    this.visitShowOnPlanning(entry);
  }
}
