import type { BffMessage } from '@/core/bff/BffMessage';
import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { authenticationStates, vehicleLinkStates } from '@/signin/state/authStates';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';
import type { VehicleLinkContexts } from './vehicleLinkTypes';

/** Lets go of the vehicle that was linked by its code. */
export const unlinkVehicle = (): AppThunk<Promise<void>> => async (_dispatch, getState) => {
  const { loggedInState, vehicleLinkState, vehicle, sessionId } = getState().auth;
  if (loggedInState !== authenticationStates.log_in_success) return;
  if (vehicleLinkState !== vehicleLinkStates.linked) return;
  await vehicleLinkStateSender(vehicleLinkMessageTypes.unlinkVehicle, { vehicleId: vehicle?.id, sessionId });
};

/**
 * The body of an unlink that leaves the queue. One that has waited until the driver linked the same vehicle again would
 * take it from him in the middle of his work: it throws for that, and nobody ever sends it.
 */
export function unlessLinkedAgain({ body = '', extraData }: BffMessage): string {
  const { vehicle, sessionId } = store.getState().auth;
  const left = (extraData ?? {}) as VehicleLinkContexts['UNLINK_VEHICLE'];
  const isSameVehicle = String(left.vehicleId) === String(vehicle?.id);
  if (isSameVehicle && left.sessionId && left.sessionId !== sessionId) {
    throw new Error('The driver has linked this vehicle again');
  }
  return body;
}
