import type { AppThunk } from '@/core/store/storeTypes';
import { companyActions } from '@/signin/state/companyActions';
import { fetchVehicleListHelper } from '../fetchVehicleListHelper';
import type { RecentVehicleCache } from '../vehicleLinkTypes';

/** Loads the first page of the organisation's vehicles. Resolves to whether the backend was reached. */
export const fetchFirstVehicles =
  (recentVehicleCache?: RecentVehicleCache, driverId?: string): AppThunk<Promise<boolean>> =>
  (dispatch) => {
    const isReached = fetchVehicleListHelper(recentVehicleCache, driverId, 0).then(
      () => true,
      () => false,
    );
    // Set now, because the answer ends the fetching, and counts only while the offset is 0.
    dispatch(companyActions.setVehicleListOffset(0));
    dispatch(companyActions.setVehicleFetching(true));
    return isReached;
  };
