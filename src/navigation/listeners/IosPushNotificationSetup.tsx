import { useEffect } from 'react';
import { tryStep } from '@/core/utils/tryStep';
import {
  type NotificationCategory,
  setNotificationCategories,
} from '@/platform/notifications/localNotifications';

const goTo = (id: string, title: string) => ({ id, title, opensApp: true, isDestructive: true });
const cancel = { id: 'cancel', title: 'Cancel', opensApp: false, isDestructive: true };

const categories: readonly NotificationCategory[] = [
  { id: 'ACTIVITIES', buttons: [goTo('Activities', 'Go to Activities'), cancel] },
  { id: 'PLANNING', buttons: [goTo('Planning', 'Go to Planning'), cancel] },
  {
    id: 'MESSAGING',
    buttons: [goTo('Messaging', 'Go to Messaging'), goTo('ReadLoud', 'Read out Loud'), cancel],
  },
];

/** iPhones want to know the buttons of notifications beforehand. Shows nothing. */
export function IosPushNotificationSetup(): null {
  useEffect(() => {
    void tryStep('notification categories', () => setNotificationCategories(categories));
  }, []);
  return null;
}
