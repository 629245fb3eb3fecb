import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { RootState } from '@/core/store/storeTypes';
import { requestDriverStatus } from '../requestDriverStatus';

/**
 * While the app is closed or without network, the driver's vehicle changes unseen, and the answer to a request for one
 * gets lost. Whenever he is back at work with the fleet platform, the office tells which one he has.
 */
export function useVehicleOfOffice(): void {
  const { getState } = useStore<RootState>();
  const isConnected = useSelector(({ device }: RootState) => Boolean(device.isConnected));
  const isOfFleet = useSelector(driverPlatform) === 'fleet';
  useEffect(() => {
    const { driverId } = getState().auth;
    if (isConnected && isOfFleet && driverId) void requestDriverStatus(driverId);
  }, [isConnected, isOfFleet, getState]);
}
