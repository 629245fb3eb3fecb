import type { DbHelper } from '../../core/database/DbHelper';
import { notBuilt } from '../../core/notBuilt';
import type { PlanningConfigQueries } from './PlanningConfigQueries';

export class PlanningConfigProvider implements PlanningConfigQueries {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  getSpecificConfiguration: PlanningConfigQueries['getSpecificConfiguration'] = () =>
    notBuilt('getSpecificConfiguration');
}
