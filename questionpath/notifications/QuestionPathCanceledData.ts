/*
 * Carries the feedback that was canceled; the array is kept by reference, not copied.
 */
import { NotificationType } from './NotificationType';
import type { QuestionPathFeedback } from './QuestionPathFeedback';

export class QuestionPathCanceledData {
  readonly type = NotificationType.QuestionPathCanceledData;

  constructor(readonly canceledData: QuestionPathFeedback[]) {}
}
