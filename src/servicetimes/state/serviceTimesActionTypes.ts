export const serviceTimesActionTypes = {
  setAvailDashboardContent: 'SET_AVAIL_DASHBOARD_CONTENT',
  setPreferenceRequestContent: 'SET_PREFERENCE_REQUEST_CONTENT',
} as const;
