import { awaitDuties } from '@/core/duties';
import type { AppThunk } from '@/core/store/storeTypes';
import { authenticationStates, vehicleLinkStates } from './state/authStates';

/** Unlinks the vehicle that was linked by its code. */
export const unlinkVehicle = (): AppThunk<Promise<void>> => async (_dispatch, getState) => {
  const { vehicleLinkStateSender } = await awaitDuties();
  const { loggedInState, vehicleLinkState, vehicle, sessionId } = getState().auth;
  if (loggedInState !== authenticationStates.log_in_success) return;
  if (vehicleLinkState !== vehicleLinkStates.linked) return;
  await vehicleLinkStateSender('UNLINK_VEHICLE', { vehicleId: vehicle?.id, sessionId });
};
