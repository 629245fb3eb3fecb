/*
 * Holds the settings of an alphanumeric input step and passes itself to the matching visit.
 * Nothing is enforced here: the mod-97 flag, the scan flag, the mask and the trailer coupling are
 * plain data for the visitor to act on.
 */
import { TrailerCouplingType } from '../enumerations/entryOptions';
import { InstructionType, type KeyboardType } from '../enumerations/instructionSetFormat';
import type { Mask } from '../values/entryValues';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { InputEntry } from './InputEntry';

export class AlphaNumericEntry extends InputEntry {
  isMod97 = false;
  scanAllowed = false;
  keyboard?: KeyboardType;
  mask?: Mask;
  trailerCoupling: TrailerCouplingType = TrailerCouplingType.None;

  constructor(id: number) {
    super(InstructionType.AlphaNumeric, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitAlphaNumericEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitAlphaNumericEntryAsync(this);
  }
}
