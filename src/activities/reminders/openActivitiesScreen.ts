import { ActionType, ModuleViewType } from 'questionpath';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { AppDispatch } from '../../core/store/AppStore';
import { questionPathCreators } from '../../questionpath/actions/questionPathCreators';
import { neighbours } from '../../questionpath/neighbours';
import { resumeActivity } from '../resumeActivity';
import { activityActions } from '../state/activityActions';
import { TabIndexes } from '../state/TabIndexes';

/** Shows the activities: with `openWorkflow` the questions of the running one, else the list to choose from. */
export function openActivitiesScreen(openWorkflow: boolean, dispatch: AppDispatch): void {
  dispatch(questionPathCreators.setQpDetails(ActionType.Activity, openWorkflow));
  dispatch(activityActions.setActionListTabIndex(TabIndexes.Activities));
  neighbours().launchView(dispatch, ModuleViewType.InstructionSetModule);
  if (!openWorkflow) return;
  dispatch(resumeActivity).catch((error) =>
    logger.error(LogFeatures.ACTIVITIES, 'The workflow could not be resumed: ', String(error)),
  );
}
