/*
 * Names a view and the data that goes with it; a visitor has to do the switching.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import { ModuleViewType } from '../enumerations/ModuleViewType';
import type { ModuleViewData } from '../values/entryValues';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class SetNextViewEntry extends Entry {
  /**
   * An entry that is never filled in asks for the `Default` view with an empty data list, so
   * neither field needs a check for undefined.
   */
  viewType: ModuleViewType = ModuleViewType.Default;
  viewData: ModuleViewData[] = [];

  constructor(id: number) {
    super(InstructionType.SetNextView, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetNextViewEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetNextViewEntryAsync(this);
  }
}
