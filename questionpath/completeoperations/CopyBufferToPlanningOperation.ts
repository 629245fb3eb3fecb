/*
 * Holds the data for one status change that waits for the end of the path. It does no writing
 * itself: `acceptAsync` passes the operation to the visitor, which does.
 */
import { OnQuestionPathCompleteOperation } from './OnQuestionPathCompleteOperation';
import { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

/** Writes `sourceValue` as the question-path status of the planning item `placeId`. */
export class CopyBufferToPlanningOperation extends OnQuestionPathCompleteOperation {
  constructor(
    feedbackId: number,
    public placeId: number,
    public sourceValue: number,
  ) {
    super(OnQuestionPathCompleteOperationType.CopyBufferToPlanning, feedbackId);
  }

  /**
   * Waits for the visitor, so a failed write rejects this promise too.
   */
  async acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void> {
    await visitor.visitCopyBufferToPlanningOperationAsync(this);
  }
}
