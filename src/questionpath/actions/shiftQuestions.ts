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

/** The driver answers for the beginning of his shift. Nothing may lead him away before he has. */
export function isShiftBeginning(state: Pick<RootState, 'questionPath'>): boolean {
  const id = registrationOf(state);
  return id === StartNewDriver || id === StartSameDriver;
}

/**
 * The office needs a driver once more who answers for the end of his shift already. He has his vehicle again, and ends
 * the shift anew when he signs out.
 */
export const returnToShift = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  if (registrationOf(getState()) !== EndDriver) return;
  // First of all: without the questions he would count as signed out.
  const payload = { state: vehicleLinkStates.linked };
  dispatch({ type: auth0ActionTypes.updateLinkVehicleStatus, payload } satisfies AuthAction);
  await dispatch(coreActions.closeQp(ActionType.Registration, QuestionPathClosedReason.CanceledByDriver));
};
