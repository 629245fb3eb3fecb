/*
 * Fixes the instruction type of a plain choice and routes it to its own visit, while storage and
 * lookup of the options come from ChoiceBase.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import { ChoiceBase } from './ChoiceBase';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class Choice extends ChoiceBase {
  constructor(id: number, isRecursive: boolean) {
    super(InstructionType.Choice, id, isRecursive);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitChoice(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitChoiceAsync(this);
  }
}
