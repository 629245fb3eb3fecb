import { appConstants } from '@/core/constants/appConstants';
import type { AppThunk } from '@/core/store/storeTypes';
import { getCurrentUTCTime } from '@/core/utils/dateTimeUtils';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { storeText } from './storeText';

/**
 * Notes the time of the sign-in, however the driver signs in. Without it pushes are dropped, and old vehicle events
 * count as new.
 */
export const noteSignInTime: AppThunk<Promise<void>> = async (dispatch, getState) => {
  const { iat } = getState().auth.user ?? {};
  // The provider's clock, since the events have a server's time: a phone that runs an hour ahead would drop those of
  // the first hour.
  const time = iat ? iat * 1000 : getCurrentUTCTime();
  await storeText('LoginTimestamp', String(time));
  if (appConstants.supportOfflineLinking) {
    dispatch(linkVehicleActions.setRecentDriverStatus({ timeStamp: time }));
  }
};
