import { expect, it, vi } from 'vitest';
import { store } from '@/core/store/store';
import { emitPosition } from '@/platform/location/backgroundLocation.node';
import { wakeForPositions } from './wakeForPositions';

it('a position that comes before any screen is processed when the rest of the app is loaded', async () => {
  const work: Parameters<typeof wakeForPositions>[0] = {
    load: vi.fn(async () => {
      work.module = {};
    }),
  };
  wakeForPositions(work);
  const position = { id: 1, time: Date.now(), latitude: 52, longitude: 5, speed: 10, accuracy: 5 };
  await emitPosition(position);
  expect(store.getState().driveState).toMatchObject({
    state: 'Rolling',
    location: { latitude: 52, speed: 36 },
  });

  // From now on the loaded code listens to positions itself.
  await emitPosition({ ...position, id: 2, latitude: 53 });
  expect(store.getState().driveState.location?.latitude).toBe(52);
  expect(work.load).toHaveBeenCalledOnce();
});
