import { currentSession } from '@/signin/currentSession';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import type { VehicleLinkContexts, VehicleLinkMessageType } from './vehicleLinkTypes';

const { searchVehicles, getDriverStatus, getAssetDetail, linkQilVehicle, unlinkQilVehicle } =
  vehicleLinkMessageTypes;

/** The questions that ask which vehicle the driver has. */
const questions: readonly string[] = [getDriverStatus, getAssetDetail];
const ofOwnVehicle: readonly string[] = [...questions, linkQilVehicle, unlinkQilVehicle];

/** The sessions in which the requests were made, by their contexts. */
const sessions = new WeakMap<object, number>();
let lastSearch: string | undefined;
/** The context of the last request that asked for the driver's vehicle or changed it, until that is answered. */
let lastOfOwnVehicle: object | undefined;

const searchedText = (context: object) => (context as VehicleLinkContexts['SEARCH_VEHICLES']).licensePlate;

export function noteRequest(messageType: VehicleLinkMessageType, context: object): void {
  sessions.set(context, currentSession());
  if (messageType === searchVehicles) lastSearch = searchedText(context);
  if (ofOwnVehicle.includes(messageType)) lastOfOwnVehicle = context;
}

export function noteAnswer(context: object): void {
  if (context === lastOfOwnVehicle) lastOfOwnVehicle = undefined;
}

export const isVehicleAskedFor = (): boolean => lastOfOwnVehicle !== undefined;

/** The driver has left the vehicle: what is still asked about it must not bring it back. */
export function dropQuestions(): void {
  lastOfOwnVehicle = undefined;
}

/**
 * Whether an answer comes too late: the driver has signed out, and the next one would get his vehicle; he has searched
 * for something else; or his vehicle has been asked for again or changed since. What waited in the queue is always in
 * time.
 */
export function isTooLate(messageType: string, context: unknown): boolean {
  if (!sessions.has(context as object)) return false;
  return (
    !isOfSession(context) ||
    (messageType === searchVehicles && searchedText(context as object) !== lastSearch) ||
    (questions.includes(messageType) && context !== lastOfOwnVehicle)
  );
}

/** Whether the same driver is still there. */
export const isOfSession = (context: unknown): boolean =>
  sessions.get(context as object) === currentSession();
