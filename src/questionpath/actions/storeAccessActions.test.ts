import { afterAll, expect, it, test } from 'vitest';
import { questionPathLoadingStates as loadingStates } from '@/core/constants/questionPathLoadingStates';
import { persistor, store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { openSampleStore } from '@/instructionset/store/testing/sampleStore';
import { deleteDatabase } from '@/platform/storage/database';
import { createInitialState } from '../state/initialState';
import { storeAccessActions } from './storeAccessActions';

const start = async (selectedAppVersion: 'v1' | undefined, loadingState = loadingStates.init) => {
  await persistor.flush();
  const questionPath = { ...createInitialState(), loadingState };
  setSlices(store, { auth: { selectedAppVersion }, questionPath });
};

afterAll(async () => {
  storeAccessActions.__setDbHelper();
  await deleteDatabase('questionPath.db');
});

it.each([
  ['v1', loadingStates.loadingTexts, loadingStates.actionsReady],
  ['v1', loadingStates.loadingFailed, loadingStates.loadingFailed],
  [undefined, loadingStates.loadingTexts, loadingStates.loadingTexts],
] as const)('with generation %s the texts turn "%s" into "%s"', async (version, before, after) => {
  await start(version, before);
  await store.dispatch(storeAccessActions.updateTexts());
  expect(store.getState().questionPath.loadingState).toBe(after);
});

test('actions are named by their texts, unknown ones left out', async () => {
  await start('v1');
  const db = await openSampleStore();
  const [first, second] = await db.getAllActions();
  const textIds = await storeAccessActions.getActionTextIds([first!.id, second!.id, 999_999]);
  expect([...textIds].sort()).toEqual([first!, second!].map(({ id, textId }) => [id, textId]).sort());
});
