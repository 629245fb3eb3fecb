import type { DbHelper } from '@/core/database/DbHelper';
import { PlanningConfigProvider } from './database/PlanningConfigProvider';
import { PlanningProvider } from './database/PlanningProvider';
import { PlanningStatusProvider } from './database/PlanningStatusProvider';
import { initPlanningDb } from './database/planningDatabase';
import type { PlanningConfigQueries, PlanningQueries, PlanningStatusWriter } from './PlanningQueries';

/** Gives workflows their access to the planning. There is none before `initialize` has ended. */
class PlanningDataService {
  dbHelper?: DbHelper;
  private planningProvider?: PlanningQueries;
  private planningConfigProvider?: PlanningConfigQueries;
  private planningStatusProvider?: PlanningStatusWriter;

  async initialize(): Promise<void> {
    const dbHelper = await initPlanningDb();
    this.dbHelper = dbHelper;
    this.planningProvider = new PlanningProvider(dbHelper);
    this.planningConfigProvider = new PlanningConfigProvider(dbHelper);
    this.planningStatusProvider = new PlanningStatusProvider(dbHelper);
  }

  getPlanningProvider(): PlanningQueries | undefined {
    return this.planningProvider;
  }

  getPlanningConfigProvider(): PlanningConfigQueries | undefined {
    return this.planningConfigProvider;
  }

  getPlanningStatusProvider(): PlanningStatusWriter | undefined {
    return this.planningStatusProvider;
  }
}

export const planningDataService = new PlanningDataService();
