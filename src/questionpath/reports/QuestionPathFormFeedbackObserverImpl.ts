import { notBuilt } from '../../core/notBuilt';
import type { RootState } from '../../core/store/RootState';
import type { QuestionPathFormFeedbackEntered } from '../forms/QuestionPathFormFeedbackEntered';
import type { QuestionPathFormFeedbackObserver } from '../forms/QuestionPathFormFeedbackObserver';

/** Reports answers to the forms of the landing page. */
export class QuestionPathFormFeedbackObserverImpl implements QuestionPathFormFeedbackObserver {
  constructor(readonly getState: () => RootState) {}

  async receiveNotificationAsync(_notification: QuestionPathFormFeedbackEntered): Promise<void> {
    notBuilt('QuestionPathFormFeedbackObserverImpl');
  }
}
