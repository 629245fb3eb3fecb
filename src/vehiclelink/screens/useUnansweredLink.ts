import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { bffTimes } from '@/core/bff/bffTimes';
import { isStatusOk } from '@/core/bff/HttpResponse';
import { whenReady } from '@/core/bff/whenReady';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { linkVehicleActions } from '../state/linkVehicleActions';
import { vehicleLinkMessageTypes } from '../vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '../vehicleLinkStateSender';
import type { Asset, DriverStatusAnswer } from '../vehicleLinkTypes';

const askedVehicle: AppThunk<Asset | undefined> = (_dispatch, getState) =>
  getState().linkVehicleReducer.inProgressAlert.vehicleData;

/**
 * The answer to a request for a vehicle gets lost with the network or with the app. When they are back, the driver's
 * status tells what has become of it.
 */
export function useUnansweredLink(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  useEffect(() => {
    const vehicle = dispatch(askedVehicle);
    if (!isConnected || !vehicle) return undefined;
    void dispatch(settleLink(vehicle));
    dispatch(keepAskingAbout(vehicle));
    return stopAsking;
  }, [dispatch, isConnected]);
}

let asking: ReturnType<typeof setInterval> | undefined;
const stopAsking = () => clearInterval(asking);

/** Also for an answer that is lost to a weak signal or a failing server: the phone reports no change then. */
export function keepAskingAbout(vehicle: Asset): AppThunk {
  return (dispatch, getState) => {
    stopAsking();
    asking = setInterval(() => {
      if (dispatch(askedVehicle) !== vehicle) stopAsking();
      else if (getState().device.isConnected) void dispatch(settleLink(vehicle));
    }, bffTimes.nextTryAfter);
  };
}

function settleLink(vehicle: Asset): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    await whenReady();
    const { driverId } = getState().auth;
    if (dispatch(askedVehicle) !== vehicle) return;
    // The receiver takes the vehicle over when the driver has one, and the sender logs a failure.
    const response = await vehicleLinkStateSender(vehicleLinkMessageTypes.getDriverStatus, {
      driverId,
    }).catch(() => undefined);
    if (!response || !isStatusOk(response.statusCode) || dispatch(askedVehicle) !== vehicle) return;
    const { assetDetail } = (response.json ?? {}) as DriverStatusAnswer;
    if (!assetDetail?.assetId) dispatch(linkVehicleActions.setInProgressAlert({}));
  };
}
