import { ActionType, ModuleViewType } from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { launchView } from '@/core/pages/launchView';
import type { AppDispatch } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { resumeActivity } from '../resumeActivity';
import { activityActions, TabIndexes } from '../state/activityActions';

/** Shows the page of the activities. With `visible` its open workflow covers the list. */
export function showActivities(visible: boolean, dispatch: AppDispatch): void {
  dispatch(questionPathCreators.setQpDetails(ActionType.Activity, visible));
  dispatch(activityActions.setActionListTabIndex(TabIndexes.Activities));
  launchView(dispatch, ModuleViewType.InstructionSetModule);
}

/** Shows the page of the activities: with `openWorkflow` the questions of the running workflow, otherwise the list. */
export function openActivitiesScreenFromPopup(openWorkflow: boolean, dispatch: AppDispatch): void {
  showActivities(openWorkflow, dispatch);
  if (!openWorkflow) return;
  dispatch(resumeActivity).catch((error) =>
    logger.error(LogFeatures.ACTIVITIES, 'The workflow could not be resumed: ', String(error)),
  );
}
