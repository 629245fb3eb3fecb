import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';

/** Takes the driver's answer to a notification: without `action` a tap on the notification itself. */
export type AnswerHandler = (answer: NotificationEvent) => unknown;

/** Who hears of taps on the app's own notifications of a name, and of presses of their buttons. */
export const answerHandlers = new Map<unknown, AnswerHandler>();
