import { bffTimes } from '@/core/bff/bffTimes';
import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import type { AppThunk } from '@/core/store/storeTypes';
import { withinTime } from '@/core/utils/promises';
import { currentSession } from '@/signin/currentSession';
import { fetchFirstVehicles } from './screens/fetchFirstVehicles';

/**
 * Loads the vehicles and opens their list over the main screen: at once; when the request has ended or takes too long;
 * or only when the backend was reached in time. Resolves to whether the list is open.
 */
export const switchVehicle =
  (opens: 'atOnce' | 'afterRequest' | 'ifReached'): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { auth, company, device } = getState();
    const session = currentSession();
    const request =
      device.isConnected && dispatch(fetchFirstVehicles(company.recentVehicleCache, auth.driverId));
    if (opens !== 'atOnce') {
      const isReached = await withinTime(bffTimes.normalAnswer, Promise.resolve(request)).catch(() => false);
      if (session !== currentSession() || (opens === 'ifReached' && !isReached)) return false;
    }
    dispatch(settingActions.switchCompanyOrVehicle(true));
    dispatch(settingActions.skipVehicle(false));
    dispatch(settingActions.setSwitchPage(appConstants.switchPages.vehicle));
    return true;
  };
