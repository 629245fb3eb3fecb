import { ActionType } from 'questionpath';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { showQuestionPath } from '@/questionpath/actions/showQuestionPath';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathActions } from '@/questionpath/questionPathActions';

/** Goes on with the workflow of the activity under way, where the driver left it. */
export async function resumeActivity(dispatch: AppDispatch, getState: () => RootState): Promise<void> {
  const { activities, forms } = getState().questionPath;
  const { currentAction, currentActionTime, planningContext = forms.planningContext } = activities;
  if (!currentAction) return;
  // The office tells by its start which activity an answer belongs to.
  await dispatch(ISCoreActions.start(currentAction, planningContext, undefined, currentActionTime));
  dispatch(questionPathActions.setQpDetails(ActionType.Activity, true));
  dispatch(showQuestionPath);
}
