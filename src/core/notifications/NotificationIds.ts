/** Notifications that take the place of their own earlier one. */
export const NotificationIds = {
  reservedBySystem: 1,
  whatHappensPopup: 2,
  incompleteWorkflowPopup: 3,
} as const;
