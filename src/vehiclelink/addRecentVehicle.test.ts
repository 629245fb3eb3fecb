import { expect, it } from 'vitest';
import { store } from '@/core/store/store';
import { addRecentVehicle } from './addRecentVehicle';

const recent = () => store.getState().company.recentVehicleCache;
const choose = (driverId: string, assetId: string) => addRecentVehicle(driverId, { assetId }, recent());

it('remembers the last three vehicles of the last two drivers', () => {
  for (const assetId of ['a', 'b', 'a', 'c', 'd']) choose('ann', assetId);
  expect(recent()).toEqual([{ ann: [{ assetId: 'a' }, { assetId: 'c' }, { assetId: 'd' }] }]);

  choose('ben', 'a');
  choose('ann', 'c');
  choose('carla', 'e');
  expect(recent()).toEqual([
    { ann: [{ assetId: 'a' }, { assetId: 'd' }, { assetId: 'c' }] },
    { carla: [{ assetId: 'e' }] },
  ]);
});
