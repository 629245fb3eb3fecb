import { provideFeatureDuties } from '../core/featureDuties';
import { store } from '../core/store/store';
import { setNeighbours } from '../questionpath/neighbours';
import type { PlanningInsertMessage } from './data/PlanningMessage';
import { planningSender } from './data/planningSender';
import { planningActions } from './state/planningActions';
import { planningActionThunks } from './state/planningActionThunks';

/** Makes the planning known to what it is built on. The app calls it once at its start. */
export function connectPlanning(): void {
  const {
    discardPlanningActivity,
    insertPlanningItem,
    stopPlaces,
    stopPlanningActivities,
    stopTrips,
    updatePlanningStatus,
  } = planningActionThunks;
  setNeighbours({
    discardPlanningActivity,
    insertPlanningItem,
    planningSender,
    stopPlaces,
    stopPlanningActivities,
    stopTrips,
    updatePlanningStatus,
  });
  provideFeatureDuties({
    clearCloseAlert: () => {
      store.dispatch(planningActions.clearCloseAlert());
    },
    clearPlanningData: () => store.dispatch(planningActionThunks.clearPlanningData()),
    setPlanningData: (planning) =>
      store.dispatch(planningActionThunks.setPlanningData(planning as readonly PlanningInsertMessage[])),
    syncPlanningData: () => store.dispatch(planningActionThunks.syncPlanningData()),
  });
}
