import type { AppThunk } from '@/core/store/storeTypes';
import { authenticationStates, vehicleLinkStates } from '@/signin/state/authStates';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';

/** Lets go of the vehicle that was linked by its code. */
export const unlinkVehicle = (): AppThunk<Promise<void>> => async (_dispatch, getState) => {
  const { loggedInState, vehicleLinkState, vehicle } = getState().auth;
  if (loggedInState !== authenticationStates.log_in_success) return;
  if (vehicleLinkState !== vehicleLinkStates.linked) return;
  await vehicleLinkStateSender(vehicleLinkMessageTypes.unlinkVehicle, { vehicleId: vehicle?.id });
};
