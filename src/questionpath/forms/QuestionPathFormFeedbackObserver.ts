import type { QuestionPathFormFeedbackEntered } from './QuestionPathFormFeedbackEntered';

export interface QuestionPathFormFeedbackObserver {
  receiveNotificationAsync(notification: QuestionPathFormFeedbackEntered): Promise<void>;
}
