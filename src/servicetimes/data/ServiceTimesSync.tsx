import { AppStateListener } from 'component-kit/layout/AppStateListener';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { serviceTimesActionTypes } from '../state/serviceTimesActions';
import { syncRemainingTimes } from './serviceTimesSender';

/** Keeps the cards up to date while the driver is on other pages, so that he has them in a dead spot. */
export function ServiceTimesSync() {
  const dispatch = useDispatch<AppDispatch>();
  const platform = useSelector(driverPlatform);
  const driverId = useSelector(({ auth }: RootState) => auth.driverId);
  const connectionState = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);
  const option = useSelector(({ config }: RootState) => config.atWork.serviceTimes);
  const isEnabled = option !== 'NotAvailable' && platform === 'fleet';

  // biome-ignore lint/correctness/useExhaustiveDependencies: when one of these changes it is time to ask again
  useEffect(() => {
    if (!isEnabled || !driverId) return;
    dispatch({ type: serviceTimesActionTypes.setLoaderVisible, payload: true });
    void syncRemainingTimes(dispatch, driverId);
  }, [platform, connectionState, driverId, option]);

  return (
    <AppStateListener
      onAppStateChanged={(state) => {
        if (state === 'active' && isEnabled && driverId) void syncRemainingTimes(dispatch, driverId);
      }}
    />
  );
}
