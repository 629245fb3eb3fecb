import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import { vehicleLinkStates } from '../core/signin/state/vehicleLinkStates';
import { store } from '../core/store/store';
import { ISCoreActions } from '../instructionset/ISCoreActions';
import { questionPathLoadingStates } from '../questionpath/state/questionPathLoadingStates';

let isMissing = false;

/** Asks for the linked vehicle's instruction set. One that cannot be asked for is when the network returns. */
export async function requestInstructionset(): Promise<void> {
  isMissing = false;
  try {
    await store.dispatch(ISCoreActions.requestIs());
  } catch (error) {
    logger.warn(LogFeatures.ACTIVITIES, 'The instruction set has to wait for the network: ', String(error));
    isMissing = true;
  }
}

export async function requestMissingInstructionset(): Promise<void> {
  if (isMissing) await requestInstructionset();
}

/**
 * For the start of the app: when it was closed between the link and the arrival of the instruction set, nobody else
 * asks for one, and the driver would never get past the vehicle.
 */
export async function requestInterruptedInstructionset(): Promise<void> {
  const { auth, questionPath } = store.getState();
  const { waitingForVehicleLinking, loading } = questionPathLoadingStates;
  const isInterrupted = [waitingForVehicleLinking, loading].includes(questionPath.loadingState);
  if (auth.vehicleLinkState === vehicleLinkStates.linked && isInterrupted) await requestInstructionset();
}
