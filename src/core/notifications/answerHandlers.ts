import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';

/** Takes the driver's answer to a notification: without `action` a tap on the notification itself. */
export type AnswerHandler = (answer: NotificationEvent) => unknown;

/** Functions that take the driver's answers, by the name of the notification. */
export const answerHandlers = new Map<unknown, AnswerHandler>();
