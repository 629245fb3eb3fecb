/*
 * Holds the document session and the comment to send once the path is done. Nothing is sent from
 * here: `acceptAsync` hands both to the visitor and waits until it has finished.
 */
import { OnQuestionPathCompleteOperation } from './OnQuestionPathCompleteOperation';
import { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

export class SendDocumentsOperation extends OnQuestionPathCompleteOperation {
  constructor(
    feedbackId: number,
    public documentSessionId: string,
    public comment: string,
  ) {
    super(OnQuestionPathCompleteOperationType.SendDocuments, feedbackId);
  }

  async acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void> {
    await visitor.visitSendDocumentsOperationAsync(this);
  }
}
