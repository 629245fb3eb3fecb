import type { UnknownAction } from '@reduxjs/toolkit';
import { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import { beforeEach, describe, expect, type MockInstance, test, vi } from 'vitest';
import type { DbHelper } from '@/core/database/DbHelper';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { recordActions } from '@/core/store/testing/recordActions';
import { PlanningStatus } from '../PlanningStatus';
import { PlaceItem, ProductItem, TripItem } from '../planningItems';
import { fillPlanning } from '../testing/fillPlanning';
import { PlanningProvider } from './PlanningProvider';

const { Trip, Place, Job, Product, Undefined } = PlanningLevelType;
const { Started, Finished, Canceled, Finished_Provisional, NotStarted } = PlanningStatus;

let actions: UnknownAction[];

let logError: MockInstance<typeof logger.error>;
let db: DbHelper;
let planning: PlanningProvider;

/** Trip 1 has the places 10 and 11, and place 12 is free. Product 101 is directly under place 10. */
beforeEach(async () => {
  db = await fillPlanning({
    Trip: [
      { TripId: 1, Name: 'Monday', ExternalStatus: Started, ExternalStatusTime: 100, StartActionId: 7 },
      { TripId: 2, Name: 'Tuesday', ExternalStatus: NotStarted, ExternalStatusTime: 900 },
    ],
    Place: [
      {
        PlaceId: 10,
        ParentID: 1,
        MobilePlanningId: 1_700_000_000_000,
        OrderSequence: 3,
        Name: 'Harbour',
        Comment: 'Ring twice',
        ExternalId: '0010',
        ExternalStatus: Started,
        ExternalStatusTime: 200,
        QuestionPathCompleted: 1,
        PlannedActionId: 8,
        Latitude: 519_000,
        MaxDuration: 30,
      },
      { PlaceId: 11, ParentID: 1, ExternalStatus: Started, ExternalStatusTime: 300 },
      { PlaceId: 12, ParentID: null, ExternalStatus: Canceled },
    ],
    Job: [
      { JobId: 50, ParentID: 10, Name: 'Load', ExternalStatus: NotStarted },
      { JobId: 51, ParentID: 10, ExternalStatus: Finished },
    ],
    Product: [
      { ProductId: 100, ParentID: 50, Name: 'Crate', Type: 2, ExternalStatus: NotStarted },
      { ProductId: 101, ParentID: 10, Name: 'Pallet', ExternalStatus: Finished_Provisional },
      { ProductId: 102, ParentID: 12 },
    ],
  });
  planning = new PlanningProvider(db);
  logError = vi.spyOn(logger, 'error');
  actions = recordActions(store);
});

const idsOf = (items: readonly { planningId: number }[] | undefined) => items?.map((item) => item.planningId);
const nameOf = (item: object | undefined) => item?.constructor.name;

test('an item carries what its row holds, an empty column included', async () => {
  const [place] = (await planning.getPlanningItems([10])) as PlaceItem[];
  expect(place).toBeInstanceOf(PlaceItem);
  expect(place).toMatchObject({
    planningId: 10,
    parentId: 1,
    serverPlanningId: null,
    mobilePlanningId: 1_700_000_000_000,
    orderId: 3,
    displayText: 'Harbour',
    comment: 'Ring twice',
    externalId: '0010',
    externalStatus: Started,
    externalStatusTime: 200,
    isQuestionPathCompleted: 1,
    plannedActionId: 8,
    latitude: 519_000,
    longitude: null,
    maxDuration: 30,
    driverId: -1,
    jobList: [],
  });
  const [trip, product] = await planning.getPlanningItems([1, 100]);
  expect(trip).toMatchObject({ planningId: 1, parentId: 0, displayText: 'Monday', startActionId: 7 });
  expect(product).toMatchObject({ planningId: 100, parentId: 50, displayText: 'Crate', type: 2 });
  expect([trip, product].map(nameOf)).toEqual([TripItem.name, ProductItem.name]);
});

test.each([
  { ids: [1], found: [1], queries: 1 },
  { ids: [10, 1], found: [1, 10], queries: 2 },
  { ids: [101, 50], found: [50, 101], queries: 4 },
  { ids: [999], found: [], queries: 4 },
])('items $ids are looked for from trips down to products until all are found', async (example) => {
  const executeQuery = vi.spyOn(db, 'executeQuery');
  expect(idsOf(await planning.getPlanningItems(example.ids))).toEqual(example.found);
  expect(executeQuery).toHaveBeenCalledTimes(example.queries);
});

test('the driver is busy with what was started last', async () => {
  expect(await planning.getBusyTrip()).toMatchObject({ planningId: 1 });
  expect(await planning.getBusyPlace()).toMatchObject({ planningId: 11 });
  await db.executeQuery('DELETE FROM Trip');
  expect(await planning.getBusyTrip()).toBeUndefined();
  expect(logError).not.toHaveBeenCalled();
});

test('what the office has withdrawn is gone, with the places of a trip and the products of a job', async () => {
  await db.executeQuery(`UPDATE Job SET ExternalStatus = ${Canceled} WHERE JobId = 50`);
  expect(idsOf(await planning.getJobsForPlace(10))).toEqual([51]);
  expect(idsOf(await planning.getProductsForPlace(10))).toEqual([101]);
  // A question of the workflow may still have the job, or its products.
  expect(await planning.getProductsForJobs([{ planningId: 50 }])).toEqual([]);
  expect(idsOf(await planning.getPlanningItems([100, 101]))).toEqual([101]);
  await db.executeQuery(`UPDATE Trip SET ExternalStatus = ${Canceled} WHERE TripId = 1`);
  expect(idsOf(await planning.getTrips())).toEqual([2]);
  expect(await planning.getPlaces()).toEqual([]);
  expect(await planning.getBusyPlace()).toBeUndefined();
});

test('places of a finished trip are found, and those of no trip', async () => {
  await db.executeQuery(`UPDATE Trip SET ExternalStatus = ${Finished} WHERE TripId = 1`);
  await db.executeQuery('UPDATE Place SET ParentID = 0 WHERE PlaceId = 11');
  expect(idsOf(await planning.getPlaces())).toEqual([10, 11]);
});

test('children are found level by level', async () => {
  expect(idsOf(await planning.getTrips())).toEqual([1, 2]);
  expect(idsOf(await planning.getPlaces())).toEqual([10, 11]);
  expect(idsOf(await planning.getPlacesForTrip(1))).toEqual([10, 11]);
  expect(idsOf(await planning.getJobsForPlace(10))).toEqual([50, 51]);
  expect(idsOf(await planning.getProductsOnlyForPlace(10))).toEqual([101]);
  expect(idsOf(await planning.getProductsForPlace(10))).toEqual([101, 100]);
  expect(idsOf(await planning.getProductsForPlace(12))).toEqual([102]);
  expect(await planning.getProductsForJobs([])).toEqual([]);
  expect(await planning.getJobsForPlace(undefined)).toBeUndefined();
  expect(logError).not.toHaveBeenCalled();
});

describe('the item at a level', () => {
  test.each([
    ['a product under a job', 100, Product, { [Trip]: 1, [Place]: 10, [Job]: 50, [Product]: 100 }],
    ['a product directly under a place', 101, Product, { [Trip]: 1, [Place]: 10, [Product]: 101 }],
    ['a product of a place without trip', 102, Product, { [Place]: 12, [Product]: 102 }],
    ['a job', 50, Job, { [Trip]: 1, [Place]: 10, [Job]: 50 }],
    ['a place', 10, Place, { [Trip]: 1, [Place]: 10 }],
    ['a trip', 1, Trip, { [Trip]: 1 }],
    ['an unknown job', 999, Job, {}],
  ])('of %s is itself or above it', async (_name, id, ownLevel, expected: Record<number, number>) => {
    for (const level of [Trip, Place, Job, Product]) {
      logError.mockClear();
      const context = await planning.getPlanningContextByPlanningLevel(
        new PlanningContextProxy(id, ownLevel),
        level,
      );
      const expectedId = expected[level];
      expect(context).toEqual(expectedId && new PlanningContextProxy(expectedId, level));
      expect(logError).toHaveBeenCalledTimes(expectedId ? 0 : 1);
      if (!expectedId) expect(logError.mock.lastCall?.[1]).toMatch(/^Planning structure mismatch: /);
    }
  });

  test('is not looked for without a context or a level', async () => {
    const place = new PlanningContextProxy(10, Place);
    expect(await planning.getPlanningItemByPlanningLevel(place, Undefined)).toBeUndefined();
    expect(await planning.getPlanningItemByPlanningLevel(undefined, Place)).toBeUndefined();
    expect(logError).not.toHaveBeenCalled();
  });
});

test("the context's own item comes without children only", async () => {
  const job = new PlanningContextProxy(50, Job);
  expect(await planning.getPlanningItem(job, false)).toMatchObject({ planningId: 50, displayText: 'Load' });
  expect(await planning.getPlanningItem(new PlanningContextProxy(999, Job), false)).toBeUndefined();
  expect(logError).not.toHaveBeenCalled();
  expect(await planning.getPlanningItem(job, true)).toBeUndefined();
  expect(logError).toHaveBeenCalledOnce();
  await expect(planning.getPlanningItem(new PlanningContextProxy(50, Undefined), false)).rejects.toThrow();
});

test("a place's question-path status is stored and told to the planning screens", async () => {
  expect(await planning.updatePlaceStatusQp(10, 4)).toBe(true);
  expect(await planning.getPlanningItems([10])).toMatchObject([{ statusQp: 4 }]);
  expect(actions).toEqual([{ type: 'SET_STATUS_QP', payload: { placeId: 10, statusQp: 4 } }]);

  expect(await planning.updatePlaceStatusQp(999, 4)).toBe(false);
  expect(await planning.updatePlaceStatusQp(10, 0)).toBeUndefined();
  expect(await planning.getPlanningItems([10])).toMatchObject([{ statusQp: 4 }]);
  expect(actions).toHaveLength(1);
});

test('a status changes with its time, but never that of finished and canceled items', async () => {
  const before = Date.now();
  expect(await planning.updatePlanningStatus(101, Product, Finished)).toMatchObject({ rowsAffected: 1 });
  const [product] = await planning.getPlanningItems([101]);
  expect(product!.externalStatus).toBe(Finished);
  expect(product!.externalStatusTime).toBeGreaterThanOrEqual(before);

  expect(await planning.updatePlanningStatus(51, Job, Started)).toMatchObject({ rowsAffected: 0 });
  expect(await planning.updatePlanningStatus(12, Place, Started)).toMatchObject({ rowsAffected: 0 });
  expect(await planning.updatePlanningStatus(10, Place, PlanningStatus.NonExisting)).toBeUndefined();
  expect(await planning.getPlanningItems([51, 12, 10])).toMatchObject([
    { planningId: 10, externalStatus: Started },
    { planningId: 12, externalStatus: Canceled },
    { planningId: 51, externalStatus: Finished },
  ]);
});

test('without a planning database lookups find nothing, and only what must not get lost rejects', async () => {
  const closed = new PlanningProvider(undefined);
  const place = new PlanningContextProxy(10, Place);
  const lookups = [
    closed.getTrips(),
    closed.getBusyPlace(),
    closed.getPlacesForTrip(1),
    closed.getProductsForPlace(10),
    closed.getProductsForJobs([{ planningId: 50 }]),
    closed.getPlanningContextByPlanningLevel(place, Trip),
  ];
  expect(await Promise.all(lookups)).toEqual(lookups.map(() => undefined));
  await expect(closed.getPlanningItems([10])).rejects.toThrow();
  await expect(closed.getPlanningItem(place, false)).rejects.toThrow();
  await expect(closed.updatePlaceStatusQp(10, 4)).rejects.toThrow();
  await expect(closed.updatePlanningStatus(10, Place, Finished)).rejects.toThrow();
  expect(actions).toEqual([]);
});

test('products of a place stay when its jobs cannot be read, but not when the products of its jobs cannot', async () => {
  const { executeQuery } = db;
  const failFor = (table: RegExp) =>
    vi.spyOn(db, 'executeQuery').mockImplementation(async (sql, parameters) => {
      if (table.test(sql)) throw new Error('disk full');
      return executeQuery.call(db, sql, parameters);
    });
  failFor(/from Job/);
  expect(idsOf(await planning.getProductsForPlace(10))).toEqual([101]);
  failFor(/from Product where ParentId in/);
  expect(await planning.getProductsForPlace(10)).toBeUndefined();
});
