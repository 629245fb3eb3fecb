import { currentSession } from '@/signin/currentSession';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import type { VehicleLinkContexts, VehicleLinkMessageType } from './vehicleLinkTypes';

const { searchVehicles, getDriverStatus, getAssetDetail, linkQilVehicle, unlinkQilVehicle } =
  vehicleLinkMessageTypes;

/** Requests that ask which vehicle the driver has. */
const questions: readonly string[] = [getDriverStatus, getAssetDetail];
const ofOwnVehicle: readonly string[] = [...questions, linkQilVehicle, unlinkQilVehicle];

/** The session of each request, by the context of the request. */
const sessions = new WeakMap<object, number>();
let lastSearch: string | undefined;
/** The context of the last request that asked for the driver's vehicle or changed it, until it is answered. */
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

/** To be called when the driver has left the vehicle: an answer that is on its way must not bring it back. */
export function dropQuestions(): void {
  lastOfOwnVehicle = undefined;
}

/**
 * Whether an answer comes too late: the driver has signed out, he has searched for another text, or his vehicle has
 * been asked for again or changed since. Requests from the queue are never too late.
 */
export function isTooLate(messageType: string, context: unknown): boolean {
  if (!sessions.has(context as object)) return false;
  return (
    !isOfSession(context) ||
    (messageType === searchVehicles && searchedText(context as object) !== lastSearch) ||
    (questions.includes(messageType) && context !== lastOfOwnVehicle)
  );
}

/** Whether the request was made in the current session. */
export const isOfSession = (context: unknown): boolean =>
  sessions.get(context as object) === currentSession();
