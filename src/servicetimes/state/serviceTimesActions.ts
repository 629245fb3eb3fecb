import type { DashboardCard } from '../../core/configuration/state/ConfigState';
import type { DriverPreferences } from '../../settings/data/DriverPreferences';
import { serviceTimesActionTypes as types } from './serviceTimesActionTypes';

const serviceTimesActions = {
  setAvailDashboardContent: (ids: DashboardCard[]) => ({
    type: types.setAvailDashboardContent,
    payload: ids,
  }),
  /** Keeps the driver's preferences as they were last received or sent. */
  setPreferenceRequestContent: (body: DriverPreferences) => ({
    type: types.setPreferenceRequestContent,
    payload: body,
  }),
};

export default serviceTimesActions;
