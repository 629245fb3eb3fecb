/*
 * Carries the same two fields as the entered notification, so the type tells them apart.
 */
import { NotificationType } from './NotificationType';
import type { QuestionPathFeedback } from './QuestionPathFeedback';

export class QuestionPathFeedbackUpdated {
  readonly type = NotificationType.QuestionPathFeedbackUpdated;

  constructor(
    readonly feedback: QuestionPathFeedback,
    readonly isNewFeedback: boolean,
  ) {}
}
