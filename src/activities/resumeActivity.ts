import { ActionType } from 'questionpath';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { showQuestionPath } from '@/questionpath/actions/showQuestionPath';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathActions } from '@/questionpath/questionPathActions';

/** Opens the workflow of the current activity again, where the driver left it. */
export async function resumeActivity(dispatch: AppDispatch, getState: () => RootState): Promise<void> {
  const { activities, forms } = getState().questionPath;
  const { currentAction, currentActionTime, planningContext = forms.planningContext } = activities;
  if (!currentAction) return;
  // The start time stays the same: by it the office knows to which activity an answer belongs.
  await dispatch(ISCoreActions.start(currentAction, planningContext, undefined, currentActionTime));
  dispatch(questionPathActions.setQpDetails(ActionType.Activity, true));
  dispatch(showQuestionPath);
}
