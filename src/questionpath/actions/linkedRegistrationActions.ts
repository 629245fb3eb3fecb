import type { Action, PlanningContextProxy } from 'questionpath';
import { duties } from '@/core/duties';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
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

      await duties().insertActivitySender(
        createActivity(registration, actionTime, { vehicle, latitude, longitude, userId, odoMeter }),
      );
      // The answers to the forms of the landing page are reported under the started action.
      dispatch(questionPathAction('setQpFormAction', { action, actionTime, planningContext }));
    },
};
