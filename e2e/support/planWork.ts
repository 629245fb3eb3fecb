import type { JSHandle, Page } from '@playwright/test';
import { getPlanningRow } from '@/planning/data/getPlanningRow';
import type { SentPlanningItem } from '@/planning/data/PlanningMessage';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { demoTrip } from '../../services/planning/demoTrip';

const startedSince = { ExternalStatus: PlanningStatus.Started, ExternalStatusTime: 1 };

/** What the office has planned, by table, as the app keeps it. The driver has begun at the first place. */
function plannedRows() {
  const { Trips, Places, Jobs, Products } = demoTrip().Message;
  const rowsOf = (items: readonly SentPlanningItem[], level: PlanningLevels) =>
    items.map((item) => getPlanningRow(item, level));
  const [first, ...others] = rowsOf(Places, PlanningLevels.Place);
  return {
    trip: rowsOf(Trips, PlanningLevels.Trip),
    place: [{ ...first, ...startedSince }, ...others],
    job: rowsOf(Jobs, PlanningLevels.Job),
    product: rowsOf(Products, PlanningLevels.Product),
  };
}

interface Database {
  upgradeJson: object;
  initDb(): Promise<unknown>;
  insertRows(table: string, columns: string[], values: unknown[]): Promise<unknown>;
}

interface Store {
  getState(): {
    activityReducer: { db: Database };
    questionPath: { nextActionId?: number; activities: { currentAction?: object } };
  };
  subscribe(listener: () => void): () => void;
  dispatch(action: object): void;
}

/** The store of the running app. */
function storeOf(page: Page): Promise<JSHandle<Store>> {
  return page.evaluateHandle(() => {
    interface Fiber {
      child?: Fiber;
      memoizedProps?: { store?: Store };
    }
    const root = document.getElementById('root') as unknown as Record<string, Fiber>;
    let fiber = root[Object.keys(root).find((key) => key.startsWith('__reactContainer')) ?? ''];
    while (fiber && !fiber.memoizedProps?.store) fiber = fiber.child;
    const store = fiber?.memoizedProps?.store;
    if (!store) throw new Error('The app has no store');
    return store;
  });
}

/** The office has planned work. It comes by the vehicle's real-time channel; here it is put where it ends up. */
export async function planWork(page: Page): Promise<void> {
  const store = await storeOf(page);
  await store.evaluate(async ({ getState }, tables) => {
    const DbHelper = getState().activityReducer.db.constructor as new (
      name: string,
      schema: object,
    ) => Database;
    const db = new DbHelper('planning.db', { version: 1, upgrades: {} });
    await db.initDb();
    for (const [table, rows] of Object.entries(tables)) {
      for (const row of rows) await db.insertRows(table, Object.keys(row), Object.values(row));
    }
  }, plannedRows());
}

/**
 * The activity that follows the arrival belongs to the first place of the trip, as if the driver had begun with that
 * place on the page of the planning. An activity of the list, as the arrival is one, would end the choice.
 */
export async function choosePlace(page: Page): Promise<void> {
  const store = await storeOf(page);
  await store.evaluate(({ dispatch, getState, subscribe }) => {
    const selectedPlanItem = { PlanningId: 50, ParentId: 40, Displaytext: 'Warehouse Ghent' };
    const stop = subscribe(() => {
      const { nextActionId, activities } = getState().questionPath;
      if (!nextActionId || activities.currentAction) return;
      stop();
      dispatch({ type: 'SET_PLACES_OF_TRIPS_FLAG', payload: { isPlacesOfTrips: true } });
      dispatch({ type: 'SET_SELECTED_PLAN_ITEM', payload: { selectedPlanItem } });
      const currentActivity = { englishName: 'Loading at the customer' };
      dispatch({ type: 'SET_CURRENT_PLANNING_ACTIVITY', payload: { currentActivity } });
    });
  });
}
