import { retryOnErrors } from '@/core/bff/BackendLine';
import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { ErrorBody, HttpResponse } from '@/core/bff/HttpResponse';
import { staysInQueue } from '@/core/bff/sendFailures';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { vehicleLinkStates } from '@/signin/state/authStates';
import { instructionSetArrival } from './instructionSetArrival';
import { instructionsetMessageTypes } from './instructionsetSender';

interface InstructionsetAnswer {
  /** The version that is valid from now on. */
  id: number;
  /** Absent when the stored set is current. */
  instructionset?: string;
}

/** Receives the instruction sets that the backend sends. */
export class QuestionPathReceiver extends BaseReceiver {
  getMessageTypes(): readonly string[] {
    return [instructionsetMessageTypes.getInstructionSet];
  }

  /** The driver has another vehicle now, and its instruction set may have arrived already. */
  override parseLate(): void {}

  override async parseSuccess(messageType: string, response: HttpResponse): Promise<void> {
    if (messageType !== instructionsetMessageTypes.getInstructionSet) {
      logger.warn(LogFeatures.COMMUNICATION, 'QuestionPathReceiver | Unknown message type:', messageType);
      return;
    }
    try {
      const { id, instructionset } = response.json as InstructionsetAnswer;
      await store.dispatch(instructionSetArrival.decodeIs(id, instructionset));
    } catch (error) {
      await store.dispatch(duties().loadActions());
      logger.error(
        LogFeatures.COMMUNICATION,
        'QuestionPathReceiver | exception while parsing response, exception: ',
        error,
      );
    }
  }

  override parseError(messageType: string, response: HttpResponse, extraInfo?: unknown): void {
    super.parseError(messageType, response, extraInfo);
    if (messageType !== instructionsetMessageTypes.getInstructionSet) return;
    if (staysInQueue(response.statusCode)) {
      // The vehicle is linked all the same. After a gateway error the request has been repeated already, and the driver
      // begins with the stored set. After other statuses `requestIs` repeats it.
      if (retryOnErrors.includes(response.statusCode)) void store.dispatch(duties().loadActions());
      return;
    }
    // The driver is at work with the stored set. He would lose his vehicle, and the office the end of his shift.
    if (store.getState().questionPath.loadingState === questionPathLoadingStates.actionsReady) return;
    const { errors } = (response.json ?? {}) as Partial<ErrorBody>;
    const error = Array.isArray(errors) ? errors.at(-1) : undefined;
    store.dispatch({
      type: auth0ActionTypes.updateLinkVehicleStatus,
      payload: { state: vehicleLinkStates.linkingError, error },
    } satisfies AuthAction);
  }
}
