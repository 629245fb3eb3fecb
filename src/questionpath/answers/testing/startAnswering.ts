import {
  ActionType,
  type Entry,
  type EntryData,
  type OnQuestionPathCompleteOperation,
  PlanningContextProxy,
  type PlanningLevelType,
  QuestionPathBuffers,
} from 'questionpath';
import { vi } from 'vitest';
import { recordActions } from '@/core/store/testing/recordActions';
import { resetStore } from '@/core/store/testing/resetStore';
import { type SliceFields, setSlices } from '@/core/store/testing/setSlices';
import { initPlanningDb } from '@/planningstore/database/planningDatabase';
import { planningDataService } from '@/planningstore/planningDataService';
import type { SqlParameter } from '@/platform/storage/sql';
import { QuestionPathFeedbackProvider } from '@/questionpath/module/QuestionPathFeedbackProvider';
import { AnswerHandlerExtended } from '../AnswerHandlerExtended';
import { AutomaticAnswerProviderExtended } from '../AutomaticAnswerProviderExtended';

type Rows = Record<string, Record<string, number | string | undefined>[]>;

/** The planning, state, buffers and texts that an answer handler works with. */
export async function startAnswering(planning: Rows, texts: Record<number, string> = {}) {
  const db = (await initPlanningDb())!;
  await Promise.all(await db.deleteDBContents());
  for (const [table, rows] of Object.entries(planning)) {
    for (const row of rows)
      await db.insertRows(table, Object.keys(row), Object.values(row) as SqlParameter[], true);
  }
  await planningDataService.initialize();

  const store = resetStore({
    auth: { selectedAppVersion: 'v1', user: { sub: 'driver|1', name: 'Anna' } },
  });
  const dispatched = recordActions(store);

  const buffers = new QuestionPathBuffers();
  const bufferProvider = { getBuffers: () => buffers };
  const textProvider = {
    async getTextByIdAsync(id: number) {
      if (id === 0) throw new Error("Can't retrieve texts with id = 0.");
      return texts[id];
    },
  };
  const trailers = { connect: vi.fn(), disconnect: vi.fn(), getTrailerList: async () => [] };
  const feedbackProvider = new QuestionPathFeedbackProvider(
    ActionType.Activity,
    store.dispatch,
    store.getState,
  );
  const provider = new AutomaticAnswerProviderExtended(
    bufferProvider,
    textProvider,
    planningDataService.getPlanningProvider(),
    planningDataService.getPlanningConfigProvider(),
    trailers,
    feedbackProvider,
  );
  const handler = new AnswerHandlerExtended(
    bufferProvider,
    textProvider,
    planningDataService.getPlanningProvider(),
    planningDataService.getPlanningConfigProvider(),
    planningDataService.getPlanningStatusProvider(),
    trailers,
    feedbackProvider,
  );
  let context: PlanningContextProxy | undefined;
  provider.setPlanningContextProvider({ getPlanningContext: () => context });
  handler.setPlanningContextProvider({ getPlanningContext: () => context });
  const queued: (OnQuestionPathCompleteOperation | undefined)[] = [];
  handler.attach({ addOnQuestionPathCompleteOperation: (operation) => queued.push(operation) });

  return {
    getState: store.getState,
    setSlices: (slices: SliceFields) => setSlices(store, slices),
    buffers,
    trailers,
    dispatched,
    queued,
    workOn(level?: PlanningLevelType, id?: number) {
      context = level && id ? new PlanningContextProxy(id, level) : undefined;
    },
    answerOf: (entry: Entry) => provider.getAutomaticAnswerAsync(entry),
    handle: (entry: Entry, data: EntryData, feedbackId = 5) => handler.handleAsync(entry, data, feedbackId),
    takeBack: (entry: Entry, data: EntryData) => handler.takeBackAsync(entry, data),
    async rowOf(table: string, id: number): Promise<Record<string, unknown>> {
      const { rows } = await db.executeQuery(`SELECT * FROM ${table} WHERE ${table}Id = ?`, [id]);
      return rows.item(0);
    },
  };
}

/** How the planning keeps an item's configuration. */
export const configuration = (values: object): string =>
  Buffer.from(JSON.stringify(values), 'utf8').toString('base64');
