import { ActionType, ModuleViewType } from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { launchView } from '@/core/pages/launchView';
import type { AppDispatch } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import type { ActionState } from '@/questionpath/state/QuestionPathState';
import { resumeActivity } from '../resumeActivity';
import { activityActions, TabIndexes } from '../state/activityActions';

/** Shows the activities. With `visible`, a workflow that is open there already lies over the list. */
export function showActivities(visible: boolean, dispatch: AppDispatch): void {
  dispatch(questionPathCreators.setQpDetails(ActionType.Activity, visible));
  dispatch(activityActions.setActionListTabIndex(TabIndexes.Activities));
  launchView(dispatch, ModuleViewType.InstructionSetModule);
}

/** Shows the activities: with `openWorkflow` the questions of the running one, else the list to choose from. */
export function openActivitiesScreenFromPopup(openWorkflow: boolean, dispatch: AppDispatch): void {
  showActivities(openWorkflow, dispatch);
  if (!openWorkflow) return;
  dispatch(resumeActivity).catch((error) =>
    logger.error(LogFeatures.ACTIVITIES, 'The workflow could not be resumed: ', String(error)),
  );
}

/** Whether a workflow has answers already or waits for one. */
export function isActivityWorkflowBusy({ currentAction, currentQuestion, feedbacks }: ActionState): boolean {
  return currentAction !== undefined && (currentQuestion !== undefined || feedbacks.length > 0);
}
