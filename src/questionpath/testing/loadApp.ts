import { languageDetector } from 'component-kit/utils/languageDetector';
import * as engine from 'questionpath';
import type { Activity } from '@/core/activity/Activity';
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { bffTimes } from '@/core/bff/bffTimes';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { environments } from '@/core/environments/environments';
import { startLog, takeLog } from '@/core/logging/testing/startLog';
import { defaultLanguage, i18n } from '@/core/startup/i18n';
import { persistor, store } from '@/core/store/store';
import { type SliceFields, setSlices } from '@/core/store/testing/setSlices';
import { playDuties } from '@/core/testing/playDuties';
import { InstructionSetXmlParser } from '@/instructionset/arrival/InstructionSetXmlParser';
import { InstructionSetXmlParser_V2 } from '@/instructionset/arrival/InstructionSetXmlParser_V2';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { planningDataService } from '@/planningstore/planningDataService';
import { fillPlanning } from '@/planningstore/testing/fillPlanning';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { driverDay } from '~/services/instructionsets/driverDay';
import { workflows as sampleWorkflows } from '~/services/instructionsets/workflows';
import { finishInterruptedSteps } from '../actions/finishInterruptedSteps';
import { returnToShift } from '../actions/shiftQuestions';
import { startingActions } from '../actions/startingActions';
import { ISCoreActions } from '../ISCoreActions';
import { QuestionPathModule } from '../module/QuestionPathModule';
import { questionPathActions } from '../questionPathActions';
import { serverText } from '../serverText';
import { addProofs, proofWorkflows } from './proofs';

const workflows = [...sampleWorkflows, ...proofWorkflows];

const questionTextOf = ({ textId }: engine.Entry) => serverText(textId);

/** Starts the app without its screens. The first process of a phone also gets its instruction sets. */
export async function loadApp(backendUrl: string, generation: 'v1' | 'v2', { isOffline = false } = {}) {
  Object.assign(environments[0], { driverBFF: backendUrl });
  bffTimes.retryWait = 1;
  startLog();

  await new Promise<void>((resolve) => {
    if (store.getState()._persist.rehydrated) resolve();
    else persistor.subscribe(resolve);
  });
  const isFirstProcess = !store.getState().auth.selectedAppVersion;
  if (isFirstProcess) {
    setSlices(store, {
      auth: {
        selectedAppVersion: generation,
        vehicleLinkState: 'linked',
        vehicle: generation === 'v1' ? { id: 12, code: 'T12' } : undefined,
        user: { sub: 'driver|1', name: 'Anna', [userTokenClaims.dovra]: { driverId: 1001 } },
        driverId: '1001',
      },
      linkVehicleReducer: { selectedVehicle: { assetId: 'truck-12' } } as object,
    });
  }

  for (const type of ['SEND_QP_FEEDBACK', 'CLOSE_QP', 'UPLOAD_DOC_IMAGE', 'INSERT_ACTIVITY']) {
    BFFClient.addMessageTypeToBeQueued(type, true);
  }
  BFFClient.setTokenCallBack(async () => 'token');
  BFFClient.addStore(store);
  if (isOffline) BFFClient.setConnectionState('NO_NETWORK_CONNECTION', true);
  await BFFClient.initQueueDb();
  await planningDataService.initialize();

  const reportActivity = async ({ actionId, startTime, odoMeter }: Activity) => {
    const body = JSON.stringify({ actionId: String(actionId), creationTimestamp: startTime, odoMeter });
    const message = new BffMessage(
      '/v1/actions',
      body,
      'INSERT_ACTIVITY',
      undefined,
      'POST',
      messagePriorities.high,
    );
    await BFFClient.sendMessage(message).catch(() => undefined);
  };
  /** The pages and actions that the paths have asked other parts of the app for. */
  const asked: string[] = [];
  let page = store.getState().mainNavigation;
  store.subscribe(() => {
    const { mainNavigation } = store.getState();
    if (mainNavigation !== page) asked.push(`page ${mainNavigation.visiblePage}`);
    page = mainNavigation;
  });
  const note = (text: string) => async () => void asked.push(text);
  playDuties({
    isActivityAwaited: async () => true,
    stopQuestionPaths: () => QuestionPathModule.stop(),
    startQuestionPaths: () => QuestionPathModule.start(),
    loadActions: startingActions.loadActions,
    startNextAction: startingActions.startNextAction,
    startNextView: startingActions.startNextView,
    insertActivity: (activity) => () => reportActivity(activity),
    insertActivitySender: reportActivity,
    sendRegistration: (actionId) => note(`registration ${actionId}`),
    discardPlanningActivity: () => note('discard planned work'),
    sendTextMessage: (text) => note(`message ${text}`)(),
  });

  // The app's own texts stay in English, by which tests find its buttons.
  const detector = languageDetector(defaultLanguage, keyValueStore);
  const setLanguage = (language: string) => {
    i18n.language = language;
    setSlices(store, { language: { language } });
  };
  setLanguage(await detector.detect());

  const db = (await getDbHelper())!;
  if (isFirstProcess && generation === 'v1') {
    await new InstructionSetXmlParser(db).parseIsFromString(driverDay(addProofs));
  }
  if (isFirstProcess && generation === 'v2') {
    // The driver's trip is at the first workflow.
    const { schedule } = store.getState();
    const items = [{ missions: [{ actions: [{ id: 'session-1', status: 'pending' }] }] }] as object[];
    setSlices(store, {
      schedule: {
        legs: { ...schedule.legs, items } as typeof schedule.legs,
        workflows: {
          alreadyStoredWorkflow: Object.fromEntries(
            workflows.map(({ id, questionPathId, versionId }) => [id, { questionPathId, versionId }]),
          ),
          currentWorkflowId: workflows[0]!.id,
          currentActionId: 'session-1',
          workflowsToBeFetch: [],
        },
      },
    });
    for (const { questionPathId, xml } of workflows) {
      await new InstructionSetXmlParser_V2(db as never).parseIsFromString(xml, questionPathId);
    }
  }

  return {
    ...engine,
    store,
    persistor,
    db,
    asked,
    setSlices: (slices: SliceFields) => setSlices(store, slices),
    playDuties,
    takeLog,
    fillPlanning,
    BFFClient,
    actions: { ...questionPathActions, ...ISCoreActions, finishInterruptedSteps, returnToShift },
    state: () => store.getState().questionPath,
    questionTextOf,
    /** The question of the running activity. */
    questionText: () => {
      const { currentQuestion } = store.getState().questionPath.activities;
      return currentQuestion && questionTextOf(currentQuestion);
    },
    /** Sets the language in which the driver reads the texts of his company. */
    async speak(language: string) {
      setLanguage(language);
      await detector.cacheUserLanguage(language);
      await db.updateTexts(language);
    },
    /** Waits until everything is saved, and sent if there is a network, as before the end of a process. */
    async kill() {
      const isSending = async () =>
        BFFClient.connectionState !== 'NO_NETWORK_CONNECTION' &&
        (await BFFClient.areThereMessagesInTheQueue());
      while (await isSending()) await new Promise((resolve) => setTimeout(resolve, 10));
      await persistor.flush();
    },
  };
}

export type RunningApp = Awaited<ReturnType<typeof loadApp>>;
