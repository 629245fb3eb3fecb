import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { playDuties } from '@/core/testing/playDuties';
import { deleteDatabase } from '@/platform/storage/database';
import { __setDbHelper, getDbHelper } from './getDbHelper';
import { QuestionPathDAL_V2 } from './QuestionPathDAL_V2';
import { QuestionPathDbHelper } from './QuestionPathDbHelper';

const host = { stopQuestionPaths: vi.fn(), startQuestionPaths: vi.fn() };
let app: AppStore;

beforeEach(() => {
  app = resetStore({ auth: { selectedAppVersion: 'v1' } });
  __setDbHelper();
  playDuties(host);
});
afterEach(() => Promise.all([deleteDatabase('questionPath.db'), deleteDatabase('questionPath_v2.db')]));

function choose(selectedAppVersion: 'v1' | 'v2' | undefined): void {
  setSlices(app, { auth: { selectedAppVersion } });
}

it('opens the store once, and none without a generation', async () => {
  choose(undefined);
  expect(await getDbHelper()).toBeUndefined();
  choose('v1');
  const [one, other] = await Promise.all([getDbHelper(), getDbHelper()]);
  expect(one).toBe(other);
  expect(one?.db.dbHelper?.dbName).toBe('questionPath.db');
});

it('changes the generation for the next driver only', async () => {
  const first = await getDbHelper();
  choose('v2');
  expect(await getDbHelper()).toBe(first);

  choose(undefined);
  choose('v2');
  const second = await getDbHelper();
  expect(second).toBeInstanceOf(QuestionPathDAL_V2);
  expect(host.stopQuestionPaths).toHaveBeenCalledOnce();
  expect(host.startQuestionPaths).toHaveBeenCalledOnce();

  choose(undefined);
  choose('v2');
  expect(await getDbHelper()).toBe(second);
});

it('opens the file again after it could not be opened', async () => {
  vi.spyOn(QuestionPathDbHelper.prototype, 'initDb').mockResolvedValueOnce(undefined);
  const broken = await getDbHelper();
  await expect(broken?.getCurrentVersion()).rejects.toThrow('not open');
  expect((await (await getDbHelper())?.getCurrentVersion())?.version).toBe(0);
});
