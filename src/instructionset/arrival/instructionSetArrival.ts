import { numberOfRetries, waitAfter } from '@/core/bff/BackendLine';
import { staysInQueue } from '@/core/bff/sendFailures';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { makeDir, writeText } from '@/platform/files/files';
import { questionPathAction } from '@/questionpath/state/questionPathAction';
import { getDbHelper } from '../store/getDbHelper';
import type { OnStatus } from './InstructionSetReader';
import { InstructionSetXmlParser, instructionSetFile, instructionSetFolder } from './InstructionSetXmlParser';
import { InstructionsetResponseDecoder } from './InstructionsetResponseDecoder';
import {
  InstructionsetUploadStatus,
  sendInstructionsetReply,
  sendInstructionsetRequest,
} from './instructionsetSender';

const fileName = 'IS.XML';
const header = '<?xml version="1.0" encoding="utf-8"?>';
const footer = '</IS>';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.QUESTIONPATH, ...parts);

const setDbLoadingState = (state: questionPathLoadingStates) =>
  questionPathAction('setDbLoadingState', { state });

/** Sets are handled one after the other, because they share a file and the database. */
let arrivals: Promise<unknown> = Promise.resolve();

/** Fetches, stores and shows the instruction set of the backend. */
export const instructionSetArrival = {
  /**
   * Asks for an instruction set that is newer than the stored one. `force` asks for the whole set in any case. A busy
   * backend is asked again before the driver begins his shift. If he has to begin it with the stored set, he keeps that
   * until his next vehicle.
   */
  requestIs:
    (force = false): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const store = await getDbHelper();
      if (!store) throw new Error('No generation of the app is chosen');
      const { version } = await store.getCurrentVersion();
      const vehicleId = getState().auth.vehicle?.id;
      for (let attempt = 0; attempt < numberOfRetries; attempt += 1) {
        if (attempt > 0) await new Promise((resolve) => setTimeout(resolve, waitAfter(attempt - 1)));
        if (getState().auth.vehicle?.id !== vehicleId) return;
        const answer = await sendInstructionsetRequest(force ? -1 : version, vehicleId);
        if (!answer || !staysInQueue(answer.statusCode)) return;
      }
      await dispatch(duties().loadActions());
    },

  /** Stores an instruction set in the form in which the backend sends it, and reports the result to the backend. */
  decodeIs:
    (id: string | number, text: string | undefined): AppThunk<Promise<void>> =>
    (dispatch) => {
      const arrival = arrivals.then(() => dispatch(takeIn(id, text)));
      arrivals = arrival.catch(() => undefined);
      return arrival;
    },

  /** Stores the received file and shows its actions. */
  parseIs:
    (name: string, onStatus?: OnStatus): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const { stopQuestionPaths: stop, startQuestionPaths: start, loadActions } = duties();
      let isStored = false;
      let isCleared = false;
      logInfo(`QuestionPathActions | parseIs(filename: ${name})`);
      try {
        dispatch(setDbLoadingState(questionPathLoadingStates.loading));
        const store = await getDbHelper();
        if (!store) throw new Error('No generation of the app is chosen');
        const parser = new InstructionSetXmlParser(store);
        const info = await parser.parseIsFromFile(name, onStatus, () => {
          logInfo('QuestionPathActions | parseIs() - about to store the instruction set');
          stop();
          dispatch(questionPathAction('clearAllData', undefined));
          isCleared = true;
        });
        if (!info) throw new Error('The instruction set could not be read or stored');
        isStored = true;
        logInfo('QuestionPathActions | parseIs() - stored version ', info.version);
        dispatch(
          questionPathAction('setPauseTripAction', {
            pauseTripActionId: parser.pauseTripActionId,
            pauseTripActionType: parser.pauseTripType,
          }),
        );
      } catch (error) {
        logInfo(`QuestionPathActions | parseIs(filename:${name}) - Failed - Reason: `, error);
      }
      start();
      const isLinked = Boolean(getState().auth.vehicle?.id);
      if (!isLinked) logInfo('QuestionPathActions | parseIs() aborted. Reason: User already logged out.');
      if (!isStored || !isLinked) dispatch(setDbLoadingState(questionPathLoadingStates.loadingFailed));
      // The old set is still complete, but its actions were removed from the state to make room for the new ones.
      if (isLinked && (isStored || isCleared)) await dispatch(loadActions());
    },
};

function takeIn(id: string | number, text: string | undefined): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const vehicleId = getState().auth.vehicle?.id;
    const showStoredActions = () => dispatch(duties().loadActions());
    if (!vehicleId) {
      logInfo(`QuestionPathActions | decodeIs(id: ${id}) aborted. Reason: User already logged out.`);
      return;
    }
    if (!text) {
      await showStoredActions();
      logInfo('QuestionPathActions | decodeIs() - no new instruction set available, version in use: ', id);
      return;
    }
    const { loadingState, loadISManually } = getState().questionPath;
    if (loadingState === questionPathLoadingStates.actionsReady && !loadISManually) {
      // A new set would end the driver's workflow and begin the shift anew. It is asked for again at the next link.
      logInfo(`QuestionPathActions | decodeIs(id: ${id}) put off. Reason: The driver is at work.`);
      return;
    }
    let status = InstructionsetUploadStatus.waitingForUpdate;
    try {
      status = InstructionsetUploadStatus.uncompress;
      const xml = await InstructionsetResponseDecoder.decodeIs(id, text);
      if (xml?.startsWith(header) && xml.endsWith(footer)) {
        status = InstructionsetUploadStatus.storeToFile;
        await makeDir(instructionSetFolder);
        await writeText(instructionSetFile(fileName), xml);
        status = InstructionsetUploadStatus.readFromFile;
        await dispatch(
          instructionSetArrival.parseIs(fileName, (reached) => {
            status = reached;
          }),
        );
      } else {
        logger.error(LogFeatures.QUESTIONPATH, 'QuestionPathActions | decodeIs() - no whole instruction set');
        await showStoredActions();
      }
    } catch (error) {
      await showStoredActions();
      logger.error(LogFeatures.QUESTIONPATH, 'Failed to decoded Instructionset response. - Reason: ', error);
    }
    await sendInstructionsetReply(id, status, vehicleId);
  };
}
