import { outcomeOf } from '@/core/bff/queue/outcomeOf';
import { store } from '@/core/store/store';
import { assetToLeave } from '@/signin/signout/unlinkQilVehicle';
import { endOfVehicleChoice } from './vehicleChoice';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';
import type { VehicleLinkContexts } from './vehicleLinkTypes';

/**
 * Unlinks a vehicle of the fleet platform. Rejects when the platform has not handled the request. A driver who has just
 * chosen another vehicle gives that one back: its link must not arrive after this.
 */
export async function giveVehicleBack(request: VehicleLinkContexts['UNLINK_QIL_VEHICLE']): Promise<void> {
  await endOfVehicleChoice();
  const assetId = assetToLeave(store.getState().linkVehicleReducer) ?? request.assetId;
  const { unlinkQilVehicle } = vehicleLinkMessageTypes;
  const response = await vehicleLinkStateSender(unlinkQilVehicle, { ...request, assetId });
  if (response && outcomeOf(response, 0) === 'later') {
    throw new Error(`The vehicle is not given back: status ${response.statusCode}`);
  }
}
