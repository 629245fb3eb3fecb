import { beforeEach, expect, test } from 'vitest';
import type { AppStore } from '../../core/store/AppStore';
import { bindStore } from '../../core/store/boundStore';
import { createTestStore, setSlices } from '../../questionpath/testing/createTestStore';
import type { LocationSample } from '../data/LocationSample';
import { activityActionThunks } from './activityActionThunks';
import { driveStateActions } from './driveStateActions';

const location: LocationSample = { time: 1_700_000_000_000, latitude: 50.1, longitude: 2.1, speed: 30 };

let store: AppStore;
beforeEach(() => {
  store = createTestStore();
  setSlices(store, { auth: { user: { sub: 'auth0|jan' } } });
  bindStore(store);
});

test('a drive state is kept with the place where it began', async () => {
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  await store.dispatch(driveStateActions.setDriveState({ state: 'Driving', location }));

  expect(store.getState().driveState).toMatchObject({ state: 'Driving', stateLocation: location });
  const { rows } = await db.executeQuery('SELECT * FROM driveState');
  expect(rows.item(0)).toMatchObject({
    state: 'Driving',
    vehicleId: 25,
    speed: 30,
    bearing: 0,
    userId: 'auth0|jan',
  });
});

test('a drive state counts also when the database is not open', async () => {
  await store.dispatch(driveStateActions.setDriveState({ state: 'Rolling', location }));
  expect(store.getState().driveState.state).toBe('Rolling');
  await expect(store.dispatch(driveStateActions.loadLocations())).rejects.toThrow();
});

test('a driver gets back only the positions of their own, oldest first', async () => {
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  const rows = [
    ['auth0|jan', 2],
    ['auth0|eva', 3],
    ['auth0|jan', 1],
  ] as const;
  for (const [userId, time] of rows) await db.insertRows('locations', ['userId', 'time'], [userId, time]);

  await store.dispatch(driveStateActions.loadLocations());

  const { lastLocations } = store.getState().driveState;
  expect(lastLocations.map(({ time }) => time)).toEqual([2, 1]);
  expect(lastLocations[0]).not.toHaveProperty('bearing');
  expect(await driveStateActions.getLocationsFromDb()).toEqual(lastLocations);

  store.dispatch({ type: 'LOGOUT' });
  expect(store.getState().driveState.lastLocations).toEqual([]);
});
