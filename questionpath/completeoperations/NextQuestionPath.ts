/*
 * Carries the id of a follow-up path until the current one is done. The fixed type marks the
 * operation, and `acceptAsync` leads to the visitor method that deals with this kind.
 */
import { OnQuestionPathCompleteOperation } from './OnQuestionPathCompleteOperation';
import { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

/** `nextQuestionPathId` is the id of the action whose question path follows. */
export class NextQuestionPath extends OnQuestionPathCompleteOperation {
  constructor(
    feedbackId: number,
    public nextQuestionPathId: number,
  ) {
    super(OnQuestionPathCompleteOperationType.NextQuestionPath, feedbackId);
  }

  async acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void> {
    await visitor.visitNextQuestionPathAsync(this);
  }
}
