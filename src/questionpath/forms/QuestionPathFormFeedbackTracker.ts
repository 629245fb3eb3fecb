import type { QuestionPathImpl } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { QuestionPathFormFeedback } from './QuestionPathFormFeedback';
import type { QuestionPathFormFeedbackObserver } from './QuestionPathFormFeedbackObserver';

/** Records the driver's answers to the forms of one activity. */
export class QuestionPathFormFeedbackTracker {
  constructor(readonly questionPath: QuestionPathImpl) {}

  getFeedbackArray(): QuestionPathFormFeedback[] {
    return notBuilt('getFeedbackArray');
  }

  /** After a restart the records are plain sets of fields. */
  restore(_records: readonly QuestionPathFormFeedback[]): void {
    notBuilt('restore');
  }

  registerObserver(_observer: QuestionPathFormFeedbackObserver): void {
    notBuilt('registerObserver');
  }

  removeObserver(_observer: QuestionPathFormFeedbackObserver): void {
    notBuilt('removeObserver');
  }
}
