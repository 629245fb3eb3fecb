/*
 * Carries the one feedback that was removed, whole, so a receiver needs no lookup.
 */
import { NotificationType } from './NotificationType';
import type { QuestionPathFeedback } from './QuestionPathFeedback';

export class QuestionPathFeedbackRemoved {
  readonly type = NotificationType.QuestionPathFeedbackRemoved;

  constructor(readonly removedFeedback: QuestionPathFeedback) {}
}
