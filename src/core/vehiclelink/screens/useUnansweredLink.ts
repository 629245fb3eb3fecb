import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { bffTimes } from '@/core/bff/bffTimes';
import { isStatusOk } from '@/core/bff/HttpResponse';
import { whenReady } from '@/core/bff/whenReady';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { linkVehicleActions } from '../state/linkVehicleActions';
import { vehicleLinkMessageTypes } from '../vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '../vehicleLinkStateSender';
import type { Asset, DriverStatusAnswer } from '../vehicleLinkTypes';

const askedVehicle = () => store.getState().linkVehicleReducer.inProgressAlert.vehicleData;

/**
 * The answer to a request for a vehicle gets lost with the network or with the app. When they are back, the driver's
 * status tells what has become of it.
 */
export function useUnansweredLink(): void {
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  useEffect(() => {
    const vehicle = askedVehicle();
    if (!isConnected || !vehicle) return undefined;
    void settleLink(vehicle);
    const timer = setInterval(() => void settleLink(vehicle), bffTimes.nextTryAfter);
    return () => clearInterval(timer);
  }, [isConnected]);
}

async function settleLink(vehicle: Asset): Promise<void> {
  await whenReady();
  const { driverId } = store.getState().auth;
  if (askedVehicle() !== vehicle) return;
  // The receiver takes the vehicle over when the driver has one, and the sender logs a failure.
  const response = await vehicleLinkStateSender(vehicleLinkMessageTypes.getDriverStatus, { driverId }).catch(
    () => undefined,
  );
  if (!response || !isStatusOk(response.statusCode) || askedVehicle() !== vehicle) return;
  const { assetDetail } = (response.json ?? {}) as DriverStatusAnswer;
  if (!assetDetail?.assetId) store.dispatch(linkVehicleActions.setInProgressAlert({}));
}
