/*
 * Contract for an object that takes the notifications of a question path.
 */
import type { QuestionPathNotification } from '../notifications/QuestionPathNotification';

export interface QuestionPathFeedbackObserver {
  receiveNotificationAsync(notification: QuestionPathNotification): Promise<void>;
}
