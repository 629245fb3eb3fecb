import type { RootState } from '@/core/store/storeTypes';
import type {
  QuestionPathFormFeedbackEntered,
  QuestionPathFormFeedbackObserver,
} from '../forms/QuestionPathFormFeedback';
import { sendQuestionPathFormFeedback } from './questionPathSender';

/** Reports answers to the forms of the landing page. */
export class QuestionPathFormFeedbackObserverImpl implements QuestionPathFormFeedbackObserver {
  constructor(readonly getState: () => RootState) {}

  async receiveNotificationAsync({ feedbackArray }: QuestionPathFormFeedbackEntered): Promise<void> {
    const { auth, questionPath, driveState } = this.getState();
    const { currentAction, currentActionTime } = questionPath.forms;
    if (!auth.vehicle?.id) return;
    await sendQuestionPathFormFeedback(
      auth.vehicle.id,
      currentAction?.id,
      currentActionTime,
      currentAction?.questionPathType,
      feedbackArray,
      driveState.location,
    );
  }
}
