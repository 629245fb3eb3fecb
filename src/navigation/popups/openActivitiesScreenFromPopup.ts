import { ActionType, ModuleViewType } from 'questionpath';
import { activityActions } from '../../activities/state/activityActions';
import { TabIndexes } from '../../activities/state/TabIndexes';
import { launchView } from '../../core/notifications/launchView';
import type { AppDispatch } from '../../core/store/AppStore';
import { questionPathActions } from '../../questionpath/questionPathActions';

/** Shows the activities: with `openWorkflow` the questions of the running one, else the list to choose from. */
export function openActivitiesScreenFromPopup(openWorkflow: boolean, dispatch: AppDispatch): void {
  dispatch(questionPathActions.setQpDetails(ActionType.Activity, openWorkflow));
  dispatch(activityActions.setActionListTabIndex(TabIndexes.Activities));
  launchView(dispatch, ModuleViewType.InstructionSetModule);
}
