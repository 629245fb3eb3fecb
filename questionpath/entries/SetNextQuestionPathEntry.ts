import { InstructionType } from '../enumerations/instructionSetFormat';
import type { NextQuestionPathAction } from '../values/entryValues';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

/** Names the action that follows the running question path, and can end that path at once. */
export class SetNextQuestionPathEntry extends Entry {
  nextAction?: NextQuestionPathAction;
  cancelCurrentQuestionPath = false;

  constructor(id: number) {
    super(InstructionType.SetNextQP, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetNextQuestionPathEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetNextQuestionPathEntryAsync(this);
  }
}
