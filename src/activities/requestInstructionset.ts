import { bffTimes } from '@/core/bff/bffTimes';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { vehicleLinkStates } from '@/signin/state/authStates';

const { loading, loadingFailed, waitingForVehicleLinking } = questionPathLoadingStates;

let lastRequest = 0;
let isUnderWay = false;
let isWaiting = false;
let nextTry: ReturnType<typeof setTimeout> | undefined;

/**
 * Requests the instruction set of the linked vehicle. After a failure the request is repeated when the network returns,
 * and also after a while, since the driver cannot work without the set. It is repeated too when the answer could not be
 * read and no earlier set is stored.
 */
export async function requestInstructionset(unreadableAnswers = 0): Promise<void> {
  lastRequest += 1;
  const request = lastRequest;
  isWaiting = false;
  isUnderWay = true;
  clearTimeout(nextTry);
  try {
    await store.dispatch(ISCoreActions.requestIs());
  } catch (error) {
    logger.warn(LogFeatures.ACTIVITIES, 'The instruction set has to wait for the network: ', String(error));
    // A later request has taken over, perhaps for another vehicle.
    if (request !== lastRequest) return;
    isWaiting = true;
  }
  if (request !== lastRequest) return;
  isUnderWay = false;
  // The pause grows with each unreadable answer: a set is large, and the backend may send the same one again.
  const { nextTryAfter: retryDelay } = bffTimes;
  const delay = isWaiting ? retryDelay : retryDelay * 2 ** Math.min(unreadableAnswers, 5);
  nextTry = setTimeout(() => {
    const { auth, device } = store.getState();
    const isWanted = isWaiting || hasNoInstructionset(store.getState());
    if (!isWanted || auth.vehicleLinkState !== vehicleLinkStates.linked) return;
    if (device.isConnected) void requestInstructionset(isWaiting ? 0 : unreadableAnswers + 1);
    else isWaiting = true;
  }, delay);
}

/**
 * For a driver who does not want to wait. Does nothing while a request is under way: the arrival of a second set would
 * restart the workflow that he may be answering by then.
 */
export async function reloadInstructionset(): Promise<void> {
  if (!isUnderWay) await requestInstructionset();
}

/** Whether the backend's answer could not be read, and no earlier set is stored. */
export const hasNoInstructionset = ({ questionPath }: RootState): boolean =>
  questionPath.loadingState === loadingFailed &&
  questionPath.activities.actions.length === 0 &&
  questionPath.registrations.actions.length === 0;

export async function requestWaitingInstructionset(): Promise<void> {
  if (isWaiting) await requestInstructionset();
}

/**
 * True when the app was closed between the link of the vehicle and the arrival of the instruction set. The next start
 * must then request the set, or the driver could not begin to work.
 */
export function isInstructionsetMissing(): boolean {
  const { auth, questionPath } = store.getState();
  return (
    auth.vehicleLinkState === vehicleLinkStates.linked &&
    ([waitingForVehicleLinking, loading].includes(questionPath.loadingState) ||
      hasNoInstructionset(store.getState()))
  );
}
