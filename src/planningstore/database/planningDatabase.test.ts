import { expect, test, vi } from 'vitest';
import * as database from '@/platform/storage/database';
import { initPlanningDb } from './planningDatabase';

vi.mock('@/platform/storage/database', { spy: true });

test('the planning is opened once, and again only after a failure', async () => {
  vi.mocked(database.openDatabase).mockRejectedValueOnce(new Error('locked'));
  expect(await initPlanningDb()).toBeUndefined();

  const [first, second] = await Promise.all([initPlanningDb(), initPlanningDb()]);
  expect(first).toBeDefined();
  expect(second).toBe(first);
  expect(database.openDatabase).toHaveBeenCalledTimes(2);
});

test('names in statements may be spelt in any case, and ids made from the clock keep all digits', async () => {
  const db = (await initPlanningDb())!;
  const id = Date.now();
  await db.insertRows('Product', ['ProductId', 'ParentId', 'Name'], [id, 7, 'Pallet'], true);
  const { rows } = await db.executeQuery('select * from Product where ParentId = ?', [7]);
  expect(rows.item(0)).toMatchObject({ ProductId: id, ParentID: 7, Name: 'Pallet', ExternalStatus: null });
});
