/*
 * Tells which question path ended and why; the fixed type sets it apart from the other
 * notifications.
 */
import type { QuestionPathImpl } from '../values/QuestionPathImpl';
import { NotificationType } from './NotificationType';
import type { QuestionPathCompletedReason } from './QuestionPathCompletedReason';

export class QuestionPathCompleted {
  readonly type = NotificationType.QuestionPathCompleted;

  constructor(
    readonly questionPath: QuestionPathImpl,
    readonly reason: QuestionPathCompletedReason,
  ) {}
}
