import { useEffect } from 'react';
import {
  NotificationActions,
  NotificationCategories,
  NotificationNames,
} from '@/core/notifications/notificationConstants';
import { tryStep } from '@/core/utils/failures';
import {
  type NotificationCategory,
  setNotificationCategories,
} from '@/platform/notifications/localNotifications';

const button = (name: keyof typeof NotificationActions) => ({
  id: NotificationNames[name],
  title: NotificationActions[name],
  opensApp: name !== 'cancel',
  isDestructive: true,
});

const categories: readonly NotificationCategory[] = [
  { id: NotificationCategories.activities, buttons: [button('activities'), button('cancel')] },
  { id: NotificationCategories.planning, buttons: [button('planning'), button('cancel')] },
  {
    id: NotificationCategories.messaging,
    buttons: [button('messaging'), button('readLoud'), button('cancel')],
  },
];

/** Registers the buttons of notifications, which iPhones need in advance. Shows nothing. */
export function IosPushNotificationSetup(): null {
  useEffect(() => {
    void tryStep('notification categories', () => setNotificationCategories(categories));
  }, []);
  return null;
}
