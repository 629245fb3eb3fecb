/** Menu labels of the older platform's app and the at-work options that switch them on. */
export const PageNamesMappedToConfig: Readonly<Record<string, string>> = {
  DriverActivitiesModule: 'unplannedActivities',
  PlanningModule: 'planning',
  Messaging: 'textMessaging',
  Settings: 'settings',
  QuestionPath: 'questionPath',
  ActivityNavigator: 'activities',
  Conversations: 'messaging',
  ScheduleTab: 'ScheduleTripOverviewPage',
};
