import { currentSession } from '@/signin/currentSession';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import type { VehicleLinkContexts, VehicleLinkMessageType } from './vehicleLinkTypes';

/** The sessions in which the requests were made, by their contexts. */
const sessions = new WeakMap<object, number>();
let lastSearch: string | undefined;

const { searchVehicles } = vehicleLinkMessageTypes;
const searchedText = (context: object) => (context as VehicleLinkContexts['SEARCH_VEHICLES']).licensePlate;

export function noteRequest(messageType: VehicleLinkMessageType, context: object): void {
  sessions.set(context, currentSession());
  if (messageType === searchVehicles) lastSearch = searchedText(context);
}

/**
 * Whether an answer comes too late: the driver has signed out, and the next one would get his vehicle, or has searched
 * for something else. What waited in the queue is always in time.
 */
export function isTooLate(messageType: string, context: unknown): boolean {
  const session = sessions.get(context as object);
  if (session === undefined) return false;
  return (
    session !== currentSession() ||
    (messageType === searchVehicles && searchedText(context as object) !== lastSearch)
  );
}
