import { appConstants } from '@/core/constants/appConstants';
import type { AppThunk } from '@/core/store/storeTypes';
import { getCurrentUTCTime } from '@/core/utils/dateTimeUtils';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { storeText } from './storeText';

/**
 * Every way of signing in notes its time: without that pushes are dropped, and old vehicle events pass for new ones.
 */
export const noteSignInTime: AppThunk<Promise<void>> = async (dispatch, getState) => {
  const { iat } = getState().auth.user ?? {};
  // By the clock that the events go by: a phone that runs ahead would drop those of its first hour.
  const time = iat ? iat * 1000 : getCurrentUTCTime();
  await storeText('LoginTimestamp', String(time));
  if (appConstants.supportOfflineLinking) {
    dispatch(linkVehicleActions.setRecentDriverStatus({ timeStamp: time }));
  }
};
