import type { OnQuestionPathCompleteOperationType } from './OnQuestionPathCompleteOperationType';
import type { OnQuestionPathCompleteOperationVisitor } from './OnQuestionPathCompleteOperationVisitor';

/** Work that an answer asks for and that waits until the question path is done. */
export abstract class OnQuestionPathCompleteOperation {
  constructor(
    public type: OnQuestionPathCompleteOperationType,
    /** The answer that asked for the work. */
    public feedbackId: number,
  ) {}

  abstract acceptAsync(visitor: OnQuestionPathCompleteOperationVisitor): Promise<void>;
}
