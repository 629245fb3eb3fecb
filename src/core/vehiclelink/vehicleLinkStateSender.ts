import { notBuilt } from '../notBuilt';
import type { VehicleLinkContexts, VehicleLinkMessageType } from './vehicleLinkTypes';

/** Sends a request about vehicles. The answer reaches `VehicleLinkReceiver` together with the context. */
export const vehicleLinkStateSender: <Type extends VehicleLinkMessageType>(
  messageType: Type,
  context: VehicleLinkContexts[Type],
) => Promise<void> = () => notBuilt('vehicleLinkStateSender');
