import { beforeEach, expect, test, vi } from 'vitest';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { DriveStateDB } from '../data/DriveStateDB';
import type { LocationSample } from '../data/LocationSample';
import { activityActionThunks } from './activityActionThunks';
import { driveStateActions } from './driveStateActions';

const location: LocationSample = { time: 1_700_000_000_000, latitude: 50.1, longitude: 2.1, speed: 30 };

let store: AppStore;
beforeEach(() => {
  store = resetStore();
  setSlices(store, { auth: { user: { sub: 'auth0|jan' } } });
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

test('a driver gets only his own positions, oldest first', async () => {
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  const now = Date.now();
  const rows = [
    ['auth0|jan', now - 2],
    ['auth0|eva', now - 3],
    ['auth0|jan', now - 1],
  ] as const;
  for (const [userId, time] of rows) await db.insertRows('locations', ['userId', 'time'], [userId, time]);

  await store.dispatch(driveStateActions.loadLocations(new Date(now - 10)));

  const { lastLocations } = store.getState().driveState;
  expect(lastLocations.map(({ time }) => time)).toEqual([now - 2, now - 1]);
  expect(lastLocations[0]).not.toHaveProperty('bearing');
  expect(await driveStateActions.getLocationsFromDb()).toEqual(lastLocations);

  store.dispatch({ type: 'LOGOUT' });
  expect(store.getState().driveState.lastLocations).toEqual([]);
});

test('only what the map needs is read, and nothing that the state holds', async () => {
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  await db.executeQuery('DELETE FROM locations');
  const now = Date.now();
  const daysAgo = (days: number) => now - days * 86_400_000;
  for (const time of [daysAgo(20), daysAgo(6), daysAgo(1)]) {
    await db.insertRows('locations', ['userId', 'time'], ['auth0|jan', time]);
  }
  const load = (since?: number) =>
    store.dispatch(driveStateActions.loadLocations(since ? new Date(since) : undefined));
  const times = () => store.getState().driveState.lastLocations.map(({ time }) => time);
  const read = vi.spyOn(DriveStateDB, 'fetchLocations');

  await load(now);
  expect(times()).toEqual([daysAgo(1)]);
  await load(daysAgo(7));
  await store.dispatch(driveStateActions.insertLocation({ ...location, time: now }));
  expect(times()).toEqual([daysAgo(6), daysAgo(1), now]);
  expect(read).toHaveBeenCalledTimes(2);

  await load(daysAgo(7));
  await load(daysAgo(2));
  expect(read).toHaveBeenCalledTimes(2);
  await Promise.all([load(), load(daysAgo(30))]);
  expect(times()).toEqual([daysAgo(20), daysAgo(6), daysAgo(1), now]);
  expect(read).toHaveBeenCalledTimes(3);
});

test('positions that are being read at a sign-out do not get to the next driver', async () => {
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  await db.insertRows('locations', ['userId', 'time'], ['auth0|jan', Date.now()]);
  const reading = store.dispatch(driveStateActions.loadLocations(new Date(0)));
  store.dispatch({ type: 'LOGOUT' });
  setSlices(store, { auth: { user: { sub: 'auth0|eva' } } });
  await reading;
  expect(store.getState().driveState).toEqual({ state: 'Standstill', lastLocations: [] });
});

test('older positions are thinned out, and those that no map shows are deleted', async () => {
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  await db.executeQuery('DELETE FROM locations');
  const now = Date.parse('2026-03-31T12:00:00Z');
  const add = (days: number, seconds: number) =>
    // iPhones give times with fractions of milliseconds.
    db.insertRows(
      'locations',
      ['userId', 'time'],
      ['auth0|jan', now - days * 86_400_000 + seconds * 1000 + 0.25],
    );
  for (const days of [32, 20, 0]) for (const seconds of [0, 10, 20, 30]) await add(days, seconds);

  await DriveStateDB.removeOld(db, now);

  const kept = await DriveStateDB.fetchLocations(db, 'auth0|jan');
  const ages = kept.map(({ time }) => [
    Math.ceil((now - time) / 86_400_000) + 0,
    Math.floor(time / 1000) % 60,
  ]);
  expect(ages).toEqual([
    [20, 0],
    [20, 30],
    [0, 0],
    [0, 10],
    [0, 20],
    [0, 30],
  ]);
});
