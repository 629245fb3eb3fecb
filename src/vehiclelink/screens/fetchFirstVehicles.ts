import type { AppThunk } from '@/core/store/storeTypes';
import { companyActions } from '@/signin/state/companyActions';
import { fetchVehicleListHelper } from '../fetchVehicleListHelper';
import type { RecentVehicleCache } from '../vehicleLinkTypes';

/** Asks for the organisation's vehicles from the first one on, and tells whether the backend was reached. */
export const fetchFirstVehicles =
  (recentVehicleCache?: RecentVehicleCache, driverId?: string): AppThunk<Promise<boolean>> =>
  (dispatch) => {
    const isReached = fetchVehicleListHelper(recentVehicleCache, driverId, 0).then(
      () => true,
      () => false,
    );
    // Set before the answer comes: this ends the fetching, and the answer counts only for a list that is at its
    // beginning.
    dispatch(companyActions.setVehicleListOffset(0));
    dispatch(companyActions.setVehicleFetching(true));
    return isReached;
  };
