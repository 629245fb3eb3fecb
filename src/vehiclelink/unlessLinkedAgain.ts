import type { BffMessage } from '@/core/bff/BffMessage';
import { store } from '@/core/store/store';
import type { VehicleLinkContexts } from './vehicleLinkTypes';

/**
 * The body of an unlink, when it leaves the queue. Throws, and so discards the request, when the driver has linked the
 * same vehicle again since: the unlink would take it from him in the middle of his work.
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
