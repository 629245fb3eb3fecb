/*
 * Holds the settings of a date and time input step, including two independent flags for proposing
 * a time, and passes itself to the matching visit, which has to act on them.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { Mask } from '../values/entryValues';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { InputEntry } from './InputEntry';

export class DateTimeEntry extends InputEntry {
  isMod97 = false;
  mask?: Mask;
  proposeTimeInActivity = false;
  proposeCurrentTime = false;

  constructor(id: number) {
    super(InstructionType.DateTime, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitDateTimeEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitDateTimeEntryAsync(this);
  }
}
