/** By these names a tapped notification finds the part of the app that has shown it. */
export const NotificationNames = {
  whatHappensPopup: 'what-happens-popup',
  incompleteWorkflowPopup: 'incomplete-workflow-popup',
} as const;

export type NotificationName = (typeof NotificationNames)[keyof typeof NotificationNames];
