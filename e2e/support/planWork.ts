import type { Page } from '@playwright/test';

type Row = Readonly<Record<string, string | number>>;

/** What the office has planned at one place, by table. */
const plannedRows: Readonly<Record<string, readonly Row[]>> = {
  place: [
    {
      PlaceId: 50,
      Name: 'Warehouse Ghent',
      ExternalStatus: 4,
      ExternalStatusTime: 1,
      PlanningConfig: encode({
        202: ['House rules;https://corvanta.test/rules;0', 'Gate;+3292345678;2'],
        thirdParty: [{ name: 'Route planner', package: 'test.route', action: 'view', extras: {} }],
      }),
    },
  ],
  job: [
    { JobId: 51, ParentID: 50, Name: 'Order 51', OrderSequence: 1 },
    { JobId: 52, ParentID: 50, Name: 'Order 52', OrderSequence: 2 },
  ],
  product: [
    { ProductId: 511, ParentID: 51, Name: 'FLOUR-25', Comment: 'Keep dry', ShownToUser: 1 },
    { ProductId: 521, ParentID: 52, Name: 'SUGAR-10', ShownToUser: 1 },
  ],
};

function encode(configuration: object): string {
  return Buffer.from(JSON.stringify(configuration)).toString('base64');
}

/**
 * The driver has planned work, and is at its place. The planning comes in by the vehicle's real-time channel, and the
 * place is chosen on a page of the planning; here both are put where they end up.
 */
export async function planWork(page: Page): Promise<void> {
  await page.evaluate(async (tables) => {
    interface Database {
      upgradeJson: object;
      initDb(): Promise<unknown>;
      insertRows(table: string, columns: string[], values: unknown[]): Promise<unknown>;
    }
    interface Store {
      getState(): { planning: object; activityReducer: { db: Database } };
      dispatch(action: object): void;
    }
    interface Fiber {
      child?: Fiber;
      memoizedProps?: { store?: Store };
    }
    const root = document.getElementById('root') as unknown as Record<string, Fiber>;
    let fiber = root[Object.keys(root).find((key) => key.startsWith('__reactContainer')) ?? ''];
    while (fiber && !fiber.memoizedProps?.store) fiber = fiber.child;
    const store = fiber?.memoizedProps?.store;
    if (!store) throw new Error('The app has no store');

    const { planning, activityReducer } = store.getState();
    const DbHelper = activityReducer.db.constructor as new (name: string, schema: object) => Database;
    const db = new DbHelper('planning.db', { version: 1, upgrades: {} });
    await db.initDb();
    for (const [table, rows] of Object.entries(tables)) {
      for (const row of rows) await db.insertRows(table, Object.keys(row), Object.values(row));
    }
    const selectedPlanItem = { PlanningId: 50, Displaytext: 'Warehouse Ghent' };
    store.dispatch({ type: 'STATE_RESTORED', payload: { planning: { ...planning, selectedPlanItem } } });
  }, plannedRows);
}
