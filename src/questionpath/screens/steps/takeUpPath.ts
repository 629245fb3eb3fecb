import { ActionType } from 'questionpath';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { AppThunk } from '@/core/store/storeTypes';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import type { ActionState } from '@/questionpath/state/QuestionPathState';
import { isLoginWorkflow } from '../bars/getPathTitle';
import { tryWaiting } from './tryWaiting';

const isWaiting = ({ currentAction, loadingState }: ActionState) =>
  currentAction !== undefined && loadingState === questionPathLoadingStates.qpReady;

/** Shows the path that was open before a restart, the questions that begin or end the shift first. */
export function takeUpPath(): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { activities, registrations, forms, qpDetails } = getState().questionPath;
    const isAtRegistration =
      qpDetails.actionType === ActionType.Registration || isLoginWorkflow(registrations);
    const isActivity = isWaiting(activities) && !(isWaiting(registrations) && isAtRegistration);
    const { currentAction, currentActionTime, planningContext } = isActivity ? activities : registrations;
    if (!currentAction || !(isActivity || isWaiting(registrations))) return;
    await tryWaiting('resumption', async () => {
      if (isActivity) {
        const context = planningContext ?? forms.planningContext;
        // The office identifies the activity of an answer by its start time.
        await dispatch(ISCoreActions.start(currentAction, context, undefined, currentActionTime));
      } else await dispatch(ISCoreActions.resume(currentAction));
    });
  };
}
