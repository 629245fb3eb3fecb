// Sets the handlers of the reminders: the answer to a reminder may come in a later run of the app.
import '@/activities/reminders/IncompleteWorkflowPopupController';
import '@/activities/reminders/WhatHappensPopupController';
import { isQuillonNotificationEnabled } from '@/core/notifications/isQuillonNotificationEnabled';
import { NotificationNames } from '@/core/notifications/notificationConstants';
import { translationsStarted } from '@/core/startup/translationsStarted';
import { onceRestored, persistor } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import type { NotificationEvent } from '@/platform/notifications/NotificationEvent';
import { NotificationHandler } from './NotificationHandler';
import { handleTap } from './notificationButtons';
import { isFleetEvent } from './Push';
import { tachoEvents } from './receivedPushHandler';

NotificationHandler.attachNotification(NotificationNames.pushNotification, handleTap);

let lastTaken = Promise.resolve();

/** Resolves when all notifications that have come so far are handled. */
export const notificationsTaken = (): Promise<void> => lastTaken;

/** Handles every event of pushes and notifications. Resolves when the system may end the app again. */
export function receiveNotification(event: NotificationEvent): Promise<void> {
  const taking = take(event);
  lastTaken = Promise.all([lastTaken, taking]).then(() => undefined);
  return taking;
}

async function take(event: NotificationEvent): Promise<void> {
  await new Promise<void>((resolve) => onceRestored(resolve));
  await translationsStarted;
  await tryStep('notification', () => handOn(event));
  if (!event.foreground) await tryStep('saving', () => persistor.flush());
}

async function handOn(event: NotificationEvent): Promise<void> {
  // The buttons of a push that the system has shown by itself are handled below.
  if (event.action && event.userInfo) {
    return event.foreground
      ? NotificationHandler.onAction(event)
      : NotificationHandler.onHeadlessActionHandler({ notification: event });
  }
  const isUnseen = !event.foreground && !event.userInteraction;
  if (isUnseen && isFleetEvent(event) && (await isQuillonNotificationEnabled())) return tachoEvents(event);
  return NotificationHandler.onNotification(event);
}
