import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { vehicleLinkStates } from '@/signin/state/authStates';

const retryDelay = 30_000;

let lastRequest = 0;
let isWaiting = false;
let nextTry: ReturnType<typeof setTimeout> | undefined;

/**
 * Asks for the linked vehicle's instruction set. After a failure it is asked for again when the network returns, and
 * after a while: the network may be there all along, and the driver waits before a closed screen.
 */
export async function requestInstructionset(): Promise<void> {
  lastRequest += 1;
  const request = lastRequest;
  isWaiting = false;
  clearTimeout(nextTry);
  try {
    await store.dispatch(ISCoreActions.requestIs());
  } catch (error) {
    logger.warn(LogFeatures.ACTIVITIES, 'The instruction set has to wait for the network: ', String(error));
    // The driver has taken another vehicle meanwhile, whose set may be there already.
    if (request !== lastRequest) return;
    isWaiting = true;
    nextTry = setTimeout(() => {
      const { auth, device } = store.getState();
      if (device.isConnected && auth.vehicleLinkState === vehicleLinkStates.linked) {
        void requestWaitingInstructionset();
      }
    }, retryDelay);
  }
}

export async function requestWaitingInstructionset(): Promise<void> {
  if (isWaiting) await requestInstructionset();
}

/**
 * For the start of the app: it was closed between the link and the arrival of the instruction set. Nobody else asks
 * for one then, and the driver would never get past the vehicle.
 */
export function isInstructionsetMissing(): boolean {
  const { auth, questionPath } = store.getState();
  const { waitingForVehicleLinking, loading } = questionPathLoadingStates;
  return (
    auth.vehicleLinkState === vehicleLinkStates.linked &&
    [waitingForVehicleLinking, loading].includes(questionPath.loadingState)
  );
}
