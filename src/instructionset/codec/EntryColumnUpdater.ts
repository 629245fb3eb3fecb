import type { InputEntry } from 'questionpath';
import type { SqlParameter } from '../../platform/sql';
import { Column } from './Column';
import { EntryFlagsVisitor, type ShowOnPlanningFlags } from './EntryFlagsVisitor';
import { RowHelper } from './RowHelper';

type FlagColumn = 'AutoSelect' | 'CanBeEmpty' | 'ShowOnTrip' | 'ShowOnPlace' | 'ShowOnJob' | 'ShowOnProduct';

/** Writes the flags of the visited entry into its row of `IS_Entry`. */
export class EntryColumnUpdater extends EntryFlagsVisitor {
  protected readonly columns: Readonly<Record<FlagColumn, number>> = Column;

  constructor(public readonly values: SqlParameter[]) {
    super();
  }

  protected override visitAutoSelect(entry: Pick<InputEntry, 'autoSelect'>): void {
    this.values[this.columns.AutoSelect] = RowHelper.fromBoolean(entry.autoSelect);
  }

  protected override visitShowOnPlanning(entry: ShowOnPlanningFlags): void {
    this.values[this.columns.ShowOnTrip] = RowHelper.fromBoolean(entry.showOnTrip);
    this.values[this.columns.ShowOnPlace] = RowHelper.fromBoolean(entry.showOnPlace);
    this.values[this.columns.ShowOnJob] = RowHelper.fromBoolean(entry.showOnJob);
    this.values[this.columns.ShowOnProduct] = RowHelper.fromBoolean(entry.showOnProduct);
  }

  protected override visitInputEntry(entry: InputEntry): void {
    this.visitAutoSelect(entry);
    this.values[this.columns.CanBeEmpty] = RowHelper.fromBoolean(entry.canBeEmpty);
    this.visitShowOnPlanning(entry);
  }
}
