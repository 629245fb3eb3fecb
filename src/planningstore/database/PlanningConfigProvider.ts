import type { PlanningContextProxy } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import type { PlanningConfigQueries } from '../PlanningQueries';
import { PlanningConfigDbHelper } from './PlanningConfigDbHelper';

export class PlanningConfigProvider implements PlanningConfigQueries {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  getSpecificConfiguration(
    planningContext: Readonly<PlanningContextProxy>,
    key: string,
  ): Promise<string | undefined> {
    return PlanningConfigDbHelper.getSpecificConfiguration(this.dbHelper, planningContext, key);
  }
}
