import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import type { DriverPreferences } from '@/settings/data/DriverPreferences';

export const serviceTimesActionTypes = {
  setAvailDashboardContent: 'SET_AVAIL_DASHBOARD_CONTENT',
  setPreferenceRequestContent: 'SET_PREFERENCE_REQUEST_CONTENT',
} as const;

const serviceTimesActions = {
  setAvailDashboardContent: (ids: DashboardCard[]) => ({
    type: serviceTimesActionTypes.setAvailDashboardContent,
    payload: ids,
  }),
  /** Keeps the driver's preferences as they were last received or sent. */
  setPreferenceRequestContent: (body: DriverPreferences) => ({
    type: serviceTimesActionTypes.setPreferenceRequestContent,
    payload: body,
  }),
};

export default serviceTimesActions;
