/*
 * Specialises the shared choice base for details of the variable kind. The base takes the
 * recursive flag in its constructor, so it must be known when the entry is created.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { VariableChoiceDetail } from '../values/choiceDetails';
import { ChoiceBase } from './ChoiceBase';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class VariableChoice extends ChoiceBase<VariableChoiceDetail> {
  constructor(id: number, isRecursive: boolean) {
    super(InstructionType.ChoiceVar, id, isRecursive);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitVariableChoice(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitVariableChoiceAsync(this);
  }
}
