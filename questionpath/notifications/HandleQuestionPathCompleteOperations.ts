/*
 * Carries the operations that follow a completed path.
 */
import type { OnQuestionPathCompleteOperation } from '../completeoperations/OnQuestionPathCompleteOperation';
import { NotificationType } from './NotificationType';

export class HandleQuestionPathCompleteOperations {
  readonly type = NotificationType.HandleQuestionPathCompleteOperations;
  readonly operations: OnQuestionPathCompleteOperation[];

  constructor(operations: readonly OnQuestionPathCompleteOperation[]) {
    // A copy of the list, so later changes to the caller's array do not show here.
    this.operations = [...operations];
  }
}
