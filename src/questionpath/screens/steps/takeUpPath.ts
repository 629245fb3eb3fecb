import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { AppThunk } from '@/core/store/storeTypes';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import type { ActionState } from '@/questionpath/state/QuestionPathState';
import { isLoginWorkflow } from '../bars/getPathTitle';
import { tryWaiting } from './tryWaiting';

const isWaiting = ({ currentAction, loadingState }: ActionState) =>
  currentAction !== undefined && loadingState === questionPathLoadingStates.qpReady;

/** After a restart nothing says which path was on screen: the shift's own questions come first. */
export function takeUpPath(): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { activities, registrations, forms } = getState().questionPath;
    const isActivity = isWaiting(activities) && !(isWaiting(registrations) && isLoginWorkflow(registrations));
    const { currentAction, currentActionTime, planningContext } = isActivity ? activities : registrations;
    if (!currentAction || !(isActivity || isWaiting(registrations))) return;
    await tryWaiting('resumption', async () => {
      if (isActivity) {
        const context = planningContext ?? forms.planningContext;
        // The office tells by its start which activity an answer belongs to.
        await dispatch(ISCoreActions.start(currentAction, context, undefined, currentActionTime));
      } else await dispatch(ISCoreActions.resume(currentAction));
    });
  };
}
