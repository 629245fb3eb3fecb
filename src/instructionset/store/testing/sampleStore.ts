import { bindStore } from '@/core/store/boundStore';
import type { AppStore, RootState } from '@/core/store/storeTypes';
import { InstructionSetXmlParser } from '@/instructionset/arrival/InstructionSetXmlParser';
import { driverDay } from '~/services/instructionsets/driverDay';
import { QuestionPathDAL } from '../QuestionPathDAL';
import { QuestionPathDbHelper } from '../QuestionPathDbHelper';

/** The parts of the app's state that the instruction set looks at, for tests to set. */
interface TestState {
  auth: { selectedAppVersion?: 'v1' | 'v2'; vehicle?: { id: number } };
  schedule: {
    workflows: {
      currentWorkflowId: string;
      alreadyStoredWorkflow: Record<string, { questionPathId: number; versionId: number }>;
    };
  };
}

/** A store for tests: its state is plain to change, and it keeps the actions that it gets. */
export function bindTestStore() {
  const state: TestState = {
    auth: { selectedAppVersion: 'v1' },
    schedule: { workflows: { currentWorkflowId: '', alreadyStoredWorkflow: {} } },
  };
  const dispatched: { type: string; payload?: unknown }[] = [];
  const listeners: (() => void)[] = [];
  const store = {
    getState: () => state as unknown as RootState,
    dispatch(action: unknown) {
      if (typeof action === 'function') return action(store.dispatch, store.getState, undefined);
      dispatched.push(action as { type: string });
      return action;
    },
    subscribe(listener: () => void) {
      listeners.push(listener);
      return () => undefined;
    },
  } as unknown as AppStore;
  bindStore(store);
  return {
    state,
    dispatched,
    store,
    tellListeners() {
      for (const listener of listeners) listener();
    },
  };
}

/** A store with the sample set of a driver's day; `deleteDatabase('questionPath.db')` clears it away. */
export async function openSampleStore(): Promise<QuestionPathDAL> {
  const db = new QuestionPathDbHelper();
  await db.initDb();
  const store = new QuestionPathDAL(db);
  await new InstructionSetXmlParser(store).parseIsFromString(driverDay());
  return store;
}
