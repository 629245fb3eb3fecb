/*
 * Remembers which planning item is finished until the path is done. The item is given as a
 * planning context, not as a bare id, and the visitor receives it with the whole operation.
 */
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import { OnQuestionPathCompleteOperation } from './OnQuestionPathCompleteOperation';
import { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

/** The planning item whose work the path has finished. */
export class PlanningFinished extends OnQuestionPathCompleteOperation {
  constructor(
    feedbackId: number,
    public planningContext: PlanningContextProxy,
  ) {
    // The stored type is called `FinishPlanning`, unlike the class.
    super(OnQuestionPathCompleteOperationType.FinishPlanning, feedbackId);
  }

  async acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void> {
    await visitor.visitPlanningStatusChangeAsync(this);
  }
}
