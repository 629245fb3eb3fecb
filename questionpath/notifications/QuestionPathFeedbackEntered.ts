import { NotificationType } from './NotificationType';
import type { QuestionPathFeedback } from './QuestionPathFeedback';

/** `isNewFeedback` is false when the driver gave the proposed answer again. */
export class QuestionPathFeedbackEntered {
  readonly type = NotificationType.QuestionPathFeedbackEntered;

  constructor(
    readonly feedback: QuestionPathFeedback,
    readonly isNewFeedback: boolean,
  ) {}
}
