/*
 * Lists one method for each kind of work that can wait for the end of a path. An operation picks
 * its own method in `acceptAsync`, so the code that runs the operations needs no switch on their
 * type. A new kind of operation needs a method here.
 */
import type { CopyBufferToPlanningOperation } from './CopyBufferToPlanningOperation';
import type { DelayedTextMessage } from './DelayedTextMessage';
import type { NextQuestionPath } from './NextQuestionPath';
import type { PlanningFinished } from './PlanningFinished';
import type { SendDocumentsOperation } from './SendDocumentsOperation';
import type { SetNextViewOperation } from './SetNextViewOperation';

export interface OnQuestionPathCompleteOperationVisitor {
  visitDelayedTextMessageAsync(operation: DelayedTextMessage): Promise<void>;
  /**
   * Takes the `PlanningFinished` operation, although the name speaks of a status change.
   */
  visitPlanningStatusChangeAsync(operation: PlanningFinished): Promise<void>;
  visitSendDocumentsOperationAsync(operation: SendDocumentsOperation): Promise<void>;
  visitNextQuestionPathAsync(operation: NextQuestionPath): Promise<void>;
  visitSetNextViewOperationAsync(operation: SetNextViewOperation): Promise<void>;
  visitCopyBufferToPlanningOperationAsync(operation: CopyBufferToPlanningOperation): Promise<void>;
}
