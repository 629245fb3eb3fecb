import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { RootState } from '@/core/store/storeTypes';
import { requestDriverStatus } from '../requestDriverStatus';

/**
 * Asks for the driver's vehicle each time that he is back at work on the fleet platform. While the app is closed or
 * offline, the office may change his vehicle, and the answer to his own request may get lost.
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
