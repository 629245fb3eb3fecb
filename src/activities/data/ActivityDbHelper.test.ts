import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Activity, Vehicle } from '@/core/activity/Activity';
import type { DbHelper } from '@/core/database/DbHelper';
import { storeAccessActions } from '@/questionpath/actions/storeAccessActions';
import { ActivityDbHelper } from './ActivityDbHelper';
import { dummyVehicle } from './activityKinds';

const at = (hour: number) => new Date(Date.UTC(2024, 4, 1, hour));
let db: DbHelper;

beforeEach(async () => {
  vi.useFakeTimers({ now: at(12), toFake: ['Date'] });
  db = (await ActivityDbHelper.initActivityDb())!;
  await db.recreate();
});
afterEach(() => vi.useRealTimers());

async function insert(actionId: number, startHour: number, endHour?: number, vehicle?: Vehicle) {
  const activity = new Activity(undefined, undefined, actionId, 'Name', vehicle, at(startHour));
  if (endHour) activity.setEndTime(at(endHour));
  await ActivityDbHelper.insertActivity(db, 'anna', activity);
  return activity;
}

test('an activity comes back as it was stored, with its vehicle', async () => {
  await ActivityDbHelper.insertVehicle(db, 12, 'T12', '1-ABC');
  const stored = new Activity(
    ...[undefined, undefined, 1001, 'Loading', new Vehicle(12), at(6), undefined, 'Dock 5'],
    50.9,
    2.9,
    'somebody',
    undefined,
    123_456.5,
  );
  await ActivityDbHelper.insertActivity(db, 'anna', stored);
  expect(stored.id).toBeGreaterThan(0);
  const [found] = await ActivityDbHelper.getOpenActivities(db, 'anna');
  expect(found).toEqual(
    Object.assign(stored.clone(), { userId: 'anna', vehicle: new Vehicle(12, 'T12', '1-ABC') }),
  );
});

test('activities without a vehicle, or with an unknown one, are kept', async () => {
  await insert(1, 6);
  await insert(1, 7, undefined, new Vehicle(77, 'T77'));
  const [without, unknown] = await ActivityDbHelper.getOpenActivities(db, 'anna');
  expect(without!.vehicle).toEqual(new Vehicle(25));
  expect(unknown!.vehicle).toEqual(new Vehicle(77));
  expect([0, -1, null].map((id) => ActivityDbHelper.getVehicle(id))).toEqual([
    dummyVehicle,
    dummyVehicle,
    dummyVehicle,
  ]);
});

test('a range has the activities on the vehicle that overlap it, newest first, and each name is looked up once', async () => {
  const truck = new Vehicle(12);
  const getTextIds = vi.spyOn(storeAccessActions, 'getActionTextIds').mockResolvedValue(new Map([[1001, 7]]));
  await insert(1, 1, 5, truck);
  const running = await insert(1001, 2, undefined, truck);
  const driving = await insert(1, 6, 7, truck);
  const loading = await insert(1001, 7, 8, truck);
  await insert(1001, 7, 8, new Vehicle(13));
  await insert(1, 13, undefined, truck);
  const load = (endTime?: Date) =>
    ActivityDbHelper.loadActivitiesFromDB(db, 'anna', { startTime: at(5), endTime }, 12);

  const found = await load();
  expect(found.map(({ id }) => id)).toEqual([loading.id, driving.id, running.id]);
  expect(found.map(({ textId }) => textId)).toEqual([7, undefined, 7]);
  expect(getTextIds.mock.calls).toEqual([[[1001]]]);
  // The range reaches to the end of its last day.
  expect(await load(at(5))).toHaveLength(4);
});

test('only the open activities of this driver are closed', async () => {
  const [first, second] = [await insert(1, 6), await insert(2, 7)];
  await ActivityDbHelper.insertActivity(db, 'ben', new Activity().setStartTime(at(6)));
  expect(await ActivityDbHelper.closeActivities(db, [first.id!], at(7))).toBe(1);
  const closed = await ActivityDbHelper.closeOpenActivities(db, 'anna', at(8));
  expect(closed).toMatchObject([{ id: second.id, endTime: at(8) }]);
  expect(await ActivityDbHelper.getOpenActivities(db, 'anna')).toEqual([]);
  expect(await ActivityDbHelper.getOpenActivities(db, 'ben')).toHaveLength(1);
});

test('no activity ends before it began, when the clock was set back', async () => {
  await insert(1001, 6);
  const [closed] = await ActivityDbHelper.closeOpenActivities(db, 'anna', at(5));
  expect([closed!.endTime, closed!.durationString()]).toEqual([at(6), '00:00']);
  const [stored] = await ActivityDbHelper.loadActivitiesFromDB(db, 'anna', { startTime: at(0) }, 12);
  expect(stored?.endTime ?? at(6)).toEqual(at(6));
});

test('the id of a deleted activity does not come back', async () => {
  const [first, kept] = [await insert(1, 6), await insert(2, 7)];
  expect(await ActivityDbHelper.cleanupActivitiesHelper(db, kept.id)).toBe(1);
  expect(await ActivityDbHelper.cleanupActivitiesHelper(db)).toBe(1);
  expect((await insert(1, 8)).id).toBe(first.id! + 2);
});

test('a vehicle is written only when its code or plate is new', async () => {
  const write = (code?: string, plate?: string) => ActivityDbHelper.insertVehicle(db, 12, code, plate);
  expect(await write('T12', '1-ABC')).toBe(true);
  expect(await write('T12', '1-ABC')).toBe(false);
  expect(await write()).toBe(false);
  expect(await write(undefined, '2-XYZ')).toBe(true);
  expect(await ActivityDbHelper.getVehicleById(db, 12)).toEqual(new Vehicle(12, undefined, '2-XYZ'));
  expect(await ActivityDbHelper.getVehiclesById(db, [13])).toBeUndefined();
});
