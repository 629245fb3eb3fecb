/** Notifications that take the place of their own earlier one. */
export const NotificationIds = {
  reservedBySystem: 1,
  whatHappensPopup: 2,
  incompleteWorkflowPopup: 3,
} as const;

/** By these names a tapped notification finds the part of the app that has shown it. */
export const NotificationNames = {
  whatHappensPopup: 'what-happens-popup',
  incompleteWorkflowPopup: 'incomplete-workflow-popup',
} as const;

export type NotificationName = (typeof NotificationNames)[keyof typeof NotificationNames];

/** The kinds of pushed notifications that have buttons or, as the last one, end the session. */
export const notificationCategory = {
  activities: 'ACTIVITIES',
  planning: 'PLANNING',
  messaging: 'MESSAGING',
  forceLogout: 'FORCE LOGOUT',
} as const;

/** The channel of everything that reminds the driver of his work. */
export const WORKFLOW_CHANNEL_ID = 'channel-workflow-notifications-id';
