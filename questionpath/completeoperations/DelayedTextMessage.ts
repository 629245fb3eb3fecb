/*
 * Keeps a message and the id of the answer that asked for it until the path is done. The operation
 * only carries the text; the visitor that it is handed to acts on it.
 */
import { OnQuestionPathCompleteOperation } from './OnQuestionPathCompleteOperation';
import { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

/** A text message that goes out once the path is done. */
export class DelayedTextMessage extends OnQuestionPathCompleteOperation {
  constructor(
    feedbackId: number,
    public textMessage: string,
  ) {
    super(OnQuestionPathCompleteOperationType.DelayedTextMessage, feedbackId);
  }

  async acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void> {
    await visitor.visitDelayedTextMessageAsync(this);
  }
}
