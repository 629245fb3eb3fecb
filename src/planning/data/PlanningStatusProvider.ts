import type { DbHelper } from '../../core/database/DbHelper';
import { notBuilt } from '../../core/notBuilt';
import type { PlanningStatusWriter } from './PlanningStatusWriter';

export class PlanningStatusProvider implements PlanningStatusWriter {
  constructor(readonly dbHelper: DbHelper | undefined) {}

  updatePlanningStatus: PlanningStatusWriter['updatePlanningStatus'] = () => notBuilt('updatePlanningStatus');
  updatePlanningStatusById: PlanningStatusWriter['updatePlanningStatusById'] = () =>
    notBuilt('updatePlanningStatusById');
}
