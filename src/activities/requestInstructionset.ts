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
 * Asks for the linked vehicle's instruction set. After a failure it is asked for again when the network returns, and
 * after a while: the network may be there all along, and the driver waits before a closed screen. The same when the
 * answer could not be read and no earlier set is stored.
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
    // The driver has taken another vehicle meanwhile, whose set may be there already.
    if (request !== lastRequest) return;
    isWaiting = true;
  }
  if (request !== lastRequest) return;
  isUnderWay = false;
  // A set is large, and the backend may go on sending the same one.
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

/** For a driver who does not want to wait. A second set would begin his workflow anew while he answers it. */
export async function reloadInstructionset(): Promise<void> {
  if (!isUnderWay) await requestInstructionset();
}

/** What the backend has sent could not be read, and no earlier set is stored. */
export const hasNoInstructionset = ({ questionPath }: RootState): boolean =>
  questionPath.loadingState === loadingFailed &&
  questionPath.activities.actions.length === 0 &&
  questionPath.registrations.actions.length === 0;

export async function requestWaitingInstructionset(): Promise<void> {
  if (isWaiting) await requestInstructionset();
}

/**
 * True when the app was closed between the link and the arrival of the instruction set. Nobody else asks for one at
 * the next start, and the driver would never get past the vehicle.
 */
export function isInstructionsetMissing(): boolean {
  const { auth, questionPath } = store.getState();
  return (
    auth.vehicleLinkState === vehicleLinkStates.linked &&
    ([waitingForVehicleLinking, loading].includes(questionPath.loadingState) ||
      hasNoInstructionset(store.getState()))
  );
}
