import type { LocalNotification } from '@/platform/notifications/localNotifications';

/**
 * The first three name the part of the app that has shown a notification, and handles taps on it. The others are
 * buttons on iOS.
 */
export const NotificationNames = {
  whatHappensPopup: 'what-happens-popup',
  incompleteWorkflowPopup: 'incomplete-workflow-popup',
  pushNotification: 'push-notification',
  activities: 'Activities',
  planning: 'Planning',
  messaging: 'Messaging',
  readLoud: 'ReadLoud',
  cancel: 'cancel',
} as const;

export type NotificationName = (typeof NotificationNames)[keyof typeof NotificationNames];

/** Ids of notifications that replace their own earlier one. */
export const NotificationIds = {
  reservedBySystem: 1,
  whatHappensPopup: 2,
  incompleteWorkflowPopup: 3,
} as const;

/** The labels of the buttons, in English. */
export const NotificationActions = {
  activities: 'Go to Activities',
  planning: 'Go to Planning',
  messaging: 'Go to Messaging',
  readLoud: 'Read out Loud',
  cancel: 'Cancel',
} as const;

/** The kinds of pushed notifications that have buttons or, as the last one, end the session. */
export const NotificationCategories = {
  activities: 'ACTIVITIES',
  planning: 'PLANNING',
  messaging: 'MESSAGING',
  forceSignOut: 'FORCE LOGOUT',
} as const;

export const notificationCategory = {
  activities: NotificationCategories.activities,
  planning: NotificationCategories.planning,
  messaging: NotificationCategories.messaging,
  forceLogout: NotificationCategories.forceSignOut,
} as const;

export const NotificationCategoriesTitle = {
  activities: '',
  planning: 'New Planning Update',
  messaging: 'New Message',
  forceSignOut: '',
} as const;

/** The channel of every notification that is made of a push. */
export const pushNotificationConstant = {
  channelId: 'push-notification-id',
  channelName: 'Push notifications',
  groupDescription: 'This channel groups all Push notifications',
  /** All news of the planning share this id, so that only the last is shown. */
  notificationUniqueId: 1299,
} as const;

/** The channel of everything that reminds the driver of his work. */
export const WORKFLOW_CHANNEL_ID = 'channel-workflow-notifications-id';

export const pushMessageTypes = {
  conversations: 'messaging',
  tachoEvents: 'TACHO_EVENTS',
  chat: 'chat',
  recall: 'recall',
  recallMessage: 'recallMessage',
  scheduledLegs: 'scheduledLegs',
} as const;

export type LocalNotificationPayload = LocalNotification;

/** Fields that all notifications of pushes and chat messages share. */
export const defaultConfiguration = {
  playSound: false,
  actions: [],
  invokeApp: false,
  channelId: pushNotificationConstant.channelId,
  ignoreInForeground: true,
} as const satisfies Partial<LocalNotificationPayload>;
