/** Page names of the fleet platform's app and the features that they belong to. */
export const PageNamesMappedToConfigV2: Readonly<Record<string, string>> = {
  Settings: 'settings',
  ServiceTimes: 'serviceTimes',
  EcoReporting: 'ecoReporting',
  ActivityNavigator: 'activities',
  Conversations: 'messaging',
  ScheduleTab: 'scheduler',
};
