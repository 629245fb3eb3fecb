import { outcomeOf } from '@/core/bff/queue/outcomeOf';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';
import type { VehicleLinkContexts } from './vehicleLinkTypes';

/** Unlinks a vehicle of the fleet platform. Rejects when the platform has not handled the request. */
export async function giveVehicleBack(request: VehicleLinkContexts['UNLINK_QIL_VEHICLE']): Promise<void> {
  const response = await vehicleLinkStateSender(vehicleLinkMessageTypes.unlinkQilVehicle, request);
  if (response && outcomeOf(response, 0) === 'later') {
    throw new Error(`The vehicle is not given back: status ${response.statusCode}`);
  }
}
