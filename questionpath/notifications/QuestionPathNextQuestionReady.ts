import type { Entry } from '../entries/Entry';
import { NotificationType } from './NotificationType';

/** Without a question the path has no more to ask. */
export class QuestionPathNextQuestionReady {
  readonly type = NotificationType.QuestionPathNextQuestionReady;

  constructor(readonly question: Entry | undefined) {}
}
