import type { Entry } from 'questionpath';
import { vi } from 'vitest';
import { driverDay } from '../../../services/instructionsets/driverDay';
import { workflows } from '../../../services/instructionsets/workflows';
import type { Activity } from '../../activities/data/Activity';
import type { RootState } from '../../core/store/RootState';

type SetSlices = { [Slice in keyof RootState]?: Partial<RootState[Slice]> };

interface Phone {
  /** Holds everything that outlives the process. */
  folder: string;
  backendUrl: string;
  generation: 'v1' | 'v2';
}

/**
 * The app's process without its screens. Called again with the same phone it is the next process: every module is
 * loaded anew and finds only what the last one has saved.
 */
export async function startApp({ folder, backendUrl, generation }: Phone) {
  vi.resetModules();
  vi.stubEnv('CORVANTA_DATA_DIR', folder);
  const engine = await import('questionpath');
  const { environments } = await import('../../core/environments/environments');
  Object.assign(environments[0], { driverBFF: backendUrl });
  const { store, persistor } = await import('../../core/store/store');
  const { BFFClient } = await import('../../core/bff/BFFClient');
  const { BffMessage } = await import('../../core/bff/BffMessage');
  const { messagePriorities } = await import('../../core/bff/messagePriorities');
  const { userTokenClaims } = await import('../../core/constants/userTokenClaims');
  const { stateRestored } = await import('../../core/store/rootReducer');
  const { TextCache } = await import('../../core/textcache/TextCache');
  const { getDbHelper } = await import('../../instructionset/store/getDbHelper');
  const { planningDataService } = await import('../../planning/data/planningDataService');
  const { fillPlanning } = await import('../../planning/data/testing/fillPlanning');
  const { connectQuestionPaths } = await import('../connectQuestionPaths');
  const { setNeighbours } = await import('../neighbours');
  const { questionPathActions } = await import('../questionPathActions');
  const { ISCoreActions } = await import('../../instructionset/ISCoreActions');

  const setSlices = (slices: SetSlices) => {
    const state = store.getState();
    const payload = Object.fromEntries(
      Object.entries(slices).map(([name, fields]) => [
        name,
        { ...(state[name as keyof RootState] as object), ...fields },
      ]),
    );
    store.dispatch({ type: stateRestored, payload });
  };

  await new Promise<void>((resolve) => {
    if (store.getState()._persist.rehydrated) resolve();
    else persistor.subscribe(resolve);
  });
  const isFirstProcess = !store.getState().auth.selectedAppVersion;
  if (isFirstProcess) {
    setSlices({
      auth: {
        selectedAppVersion: generation,
        vehicleLinkState: 'linked',
        vehicle: { id: 12, code: 'T12' },
        user: { sub: 'driver|1', name: 'Anna', [userTokenClaims.dovra]: { driverId: 1001 } },
        driverId: '1001',
      },
      linkVehicleReducer: { selectedVehicle: { assetId: 'truck-12' } } as object,
    });
  }

  for (const type of ['SEND_QP_FEEDBACK', 'CLOSE_QP', 'UPLOAD_DOC_IMAGE', 'INSERT_ACTIVITY']) {
    BFFClient.addMessageTypeToBeQueued(type);
  }
  BFFClient.setTokenCallBack(async () => 'token');
  BFFClient.addStore(store);
  await BFFClient.initQueueDb();
  await planningDataService.initialize();
  connectQuestionPaths();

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
  /** What the paths asked of other parts of the app. */
  const asked: string[] = [];
  const note = (text: string) => async () => void asked.push(text);
  setNeighbours({
    insertActivity: (activity) => () => reportActivity(activity),
    insertActivitySender: reportActivity,
    sendRegistration: (actionId) => note(`registration ${actionId}`),
    setActionListTabIndex: (index) => () => void asked.push(`tab ${index}`),
    discardPlanningActivity: () => note('discard planned work'),
    launchView: (_dispatch, view) => void asked.push(`view ${view}`),
    sendTextMessage: (text) => note(`message ${text}`)(),
  });

  const db = (await getDbHelper())!;
  if (isFirstProcess && generation === 'v1') {
    const { InstructionSetXmlParser } = await import('../../instructionset/arrival/InstructionSetXmlParser');
    await new InstructionSetXmlParser(db).parseIsFromString(driverDay());
  }
  if (isFirstProcess && generation === 'v2') {
    const { InstructionSetXmlParser_V2 } = await import(
      '../../instructionset/arrival/InstructionSetXmlParser_V2'
    );
    // The driver is in the first workflow.
    setSlices({
      schedule: {
        workflows: {
          alreadyStoredWorkflow: Object.fromEntries(
            workflows.map(({ id, questionPathId, versionId }) => [id, { questionPathId, versionId }]),
          ),
          currentWorkflowId: workflows[0]!.id,
          currentActionId: 'session-1',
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
    db,
    asked,
    setSlices,
    fillPlanning,
    BFFClient,
    actions: { ...questionPathActions, ...ISCoreActions },
    state: () => store.getState().questionPath,
    questionTextOf: ({ textId }: Entry) => TextCache.getTextById(textId),
    /** Everything is saved, and what can be sent has been sent. */
    async kill() {
      const isSending = async () =>
        BFFClient.connectionState !== 'NO_NETWORK_CONNECTION' &&
        (await BFFClient.areThereMessagesInTheQueue());
      while (await isSending()) await new Promise((resolve) => setTimeout(resolve, 10));
      await persistor.flush();
    },
  };
}

export type RunningApp = Awaited<ReturnType<typeof startApp>>;
