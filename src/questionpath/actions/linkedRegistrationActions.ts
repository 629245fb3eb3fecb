import type { Action, PlanningContextProxy } from 'questionpath';
import type { AppThunk } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import { getDbHelper } from '../../instructionset/store/getDbHelper';
import { neighbours } from '../neighbours';
import { questionPathAction } from '../state/questionPathAction';
import { createActivity } from './createActivity';

/** The registration that is sent together with a started action. */
export const linkedRegistrationActions = {
  startLinkedRegistration:
    (
      action: Action,
      actionTime: Date,
      vehicle: RootState['auth']['vehicle'],
      latitude?: number,
      longitude?: number,
      odoMeter?: number,
      planningContext?: PlanningContextProxy,
    ): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const userId = getState().auth.user?.sub;
      const db = await getDbHelper();
      const registrationId = (await db?.getRegistrationIdFromActionId(action.id)) ?? 0;
      dispatch(questionPathAction('setRegistrationId', registrationId));
      const [registration] = registrationId ? ((await db?.getActionsFromIds([registrationId])) ?? []) : [];
      if (!registration) return;

      await neighbours().insertActivitySender(
        createActivity(registration, actionTime, { vehicle, latitude, longitude, userId, odoMeter }),
      );
      // The answers to the forms of the landing page are reported under the started action.
      dispatch(questionPathAction('setQpFormAction', { action, actionTime, planningContext }));
    },
};
