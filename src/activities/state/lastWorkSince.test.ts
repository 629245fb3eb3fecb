import { expect, it } from 'vitest';
import { ActivityActionIds } from '@/core/activity/Activity';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { createAutomaticActivity } from '../createAutomaticActivity';
import { DriveStateDB } from '../data/DriveStateDB';
import { activityActionThunks } from './activityActionThunks';
import { lastBeforeRest, lastWorkSince } from './lastWorkSince';

it.each([
  ['nothing', 10, [], 10],
  ['work in the evening', 10, [12, 18], 18],
  ['work of which he had begun some before', 10, [8, 11], 11],
  ['work after a pause', 10, [18.9], 18.9],
  ['a drive on his free day', 10, [12, 34, 35], 12],
  ['nothing but a drive on his free day', 10, [19], 10],
  ['signs in any order', 10, [26, 12, 19], 26],
])('the last work after %s', (_, taken, signs, last) => {
  expect(
    lastBeforeRest(
      taken * 3_600_000,
      signs.map((hour) => hour * 3_600_000),
    ),
  ).toBe(last * 3_600_000);
});

it('a driver who hears of the loss while he drives has worked until his last position', async () => {
  const { Driving, Standstill } = ActivityActionIds;
  const at = (time: string) => new Date(`2026-01-02T${time}:00Z`);
  setSlices(store, { auth: { user: { sub: 'anna' }, vehicle: { id: 712 } } });
  const db = (await store.dispatch(activityActionThunks.initActivityDb()))!;
  const begin = (actionId: number, time: string) =>
    store.dispatch(activityActionThunks.insertActivity(createAutomaticActivity(actionId, at(time))));
  const seeAt = (time: string) =>
    DriveStateDB.insertLocation(db, 'anna', 712, {
      time: at(time).getTime(),
      latitude: 52,
      longitude: 5,
      speed: 80,
    });
  const lastWork = () => store.dispatch(lastWorkSince(at('10:00')));

  await begin(Driving, '09:00');
  await seeAt('09:30');
  expect(await lastWork()).toEqual(at('10:00'));
  await seeAt('11:30');
  expect(await lastWork()).toEqual(at('11:30'));
  await begin(Standstill, '11:40');
  // The phone is at home.
  await seeAt('13:00');
  expect(await lastWork()).toEqual(at('11:40'));
});
