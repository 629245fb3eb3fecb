import type { QuestionPathFormFeedbackEntered, QuestionPathFormFeedbackObserver } from 'questionpath';
import { placeToReport } from '@/core/store/placeToReport';
import type { RootState } from '@/core/store/storeTypes';
import { sendQuestionPathFormFeedback } from './questionPathSender';

/** Reports answers to the forms of the landing page. */
export class QuestionPathFormFeedbackObserverImpl implements QuestionPathFormFeedbackObserver {
  /** The last report of each answer, by the id of its first record. */
  private readonly told = new Map<string | undefined, string>();

  constructor(readonly getState: () => RootState) {}

  async receiveNotificationAsync({ feedbackArray }: QuestionPathFormFeedbackEntered): Promise<void> {
    const { auth, questionPath } = this.getState();
    const { currentAction, currentActionTime } = questionPath.forms;
    if (!auth.vehicle?.id) return;
    // Some questions record an answer while the driver gives it, and the same one again when he confirms it.
    const answerId = feedbackArray[0]?.id;
    const answer = JSON.stringify(feedbackArray);
    if (this.told.get(answerId) === answer) return;
    this.told.set(answerId, answer);
    await sendQuestionPathFormFeedback(
      auth.vehicle.id,
      currentAction?.id,
      currentActionTime,
      currentAction?.questionPathType,
      feedbackArray,
      placeToReport(this.getState()),
    );
  }
}
