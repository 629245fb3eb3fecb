import { ActionType } from 'questionpath';
import { FixedActionId } from '@/core/activity/FixedActionId';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { type AuthAction, auth0ActionTypes } from '@/signin/state/authActions';
import { vehicleLinkStates } from '@/signin/state/authStates';
import { QuestionPathClosedReason } from '../reports/questionPathMessageTypes';
import { coreActions } from './coreActions';

const { StartNewDriver, StartSameDriver, EndDriver } = FixedActionId;

const registrationOf = ({ questionPath }: Pick<RootState, 'questionPath'>) =>
  questionPath.registrations.currentAction?.fixedActionId;

/** Whether the driver is answering the questions that begin his shift. Nothing may take him away from them. */
export function isShiftBeginning(state: Pick<RootState, 'questionPath'>): boolean {
  const id = registrationOf(state);
  return id === StartNewDriver || id === StartSameDriver;
}

/**
 * For a driver who is answering the questions that end his shift, when the office needs him again. He gets his vehicle
 * back, and ends the shift anew when he signs out.
 */
export const returnToShift = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  if (registrationOf(getState()) !== EndDriver) return;
  // Before the questions are closed: without them the driver would count as signed out.
  const payload = { state: vehicleLinkStates.linked };
  dispatch({ type: auth0ActionTypes.updateLinkVehicleStatus, payload } satisfies AuthAction);
  await dispatch(coreActions.closeQp(ActionType.Registration, QuestionPathClosedReason.CanceledByDriver));
};
