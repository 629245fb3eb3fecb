import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';

/** Takes the driver's answer to a notification: without `action` a tap on the notification itself. */
export type AnswerHandler = (answer: NotificationEvent) => unknown;

/**
 * By the name of one of the app's own notifications, the function that takes taps on it and presses of its buttons.
 */
export const answerHandlers = new Map<unknown, AnswerHandler>();
