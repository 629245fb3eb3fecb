/** The kinds of pushed notifications that have buttons or, as the last one, end the session. */
export const notificationCategory = {
  activities: 'ACTIVITIES',
  planning: 'PLANNING',
  messaging: 'MESSAGING',
  forceLogout: 'FORCE LOGOUT',
} as const;
