import type { PlanningContextProxy } from 'questionpath';
import type { DbHelper } from '../../core/database/DbHelper';
import { PlanningConfigDbHelper } from './PlanningConfigDbHelper';
import type { PlanningConfigQueries } from './PlanningConfigQueries';

export class PlanningConfigProvider implements PlanningConfigQueries {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  getSpecificConfiguration(
    planningContext: Readonly<PlanningContextProxy>,
    key: string,
  ): Promise<string | undefined> {
    return PlanningConfigDbHelper.getSpecificConfiguration(this.dbHelper, planningContext, key);
  }
}
