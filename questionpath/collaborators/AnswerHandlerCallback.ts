import type { OnQuestionPathCompleteOperation } from '../completeoperations/OnQuestionPathCompleteOperation';

/** What an answer handler asks of the traverser that it is attached to. */
export interface AnswerHandlerCallback {
  addOnQuestionPathCompleteOperation(operation: OnQuestionPathCompleteOperation | undefined): void;
}
