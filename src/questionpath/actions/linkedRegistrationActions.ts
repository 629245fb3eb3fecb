import type { Action, PlanningContextProxy } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';

interface LinkedRegistrationActions {
  startLinkedRegistration(
    action: Action,
    actionTime: Date,
    vehicle: RootState['auth']['vehicle'],
    latitude?: number,
    longitude?: number,
    odoMeter?: number,
    planningContext?: PlanningContextProxy,
  ): AppThunk<Promise<void>>;
}

/** The registration that is sent together with a started action. */
export const linkedRegistrationActions: LinkedRegistrationActions = {
  startLinkedRegistration: () => notBuilt('startLinkedRegistration'),
};
