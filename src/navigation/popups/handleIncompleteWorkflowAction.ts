import { IncompleteWorkflowPopupController } from '../../activities/reminders/IncompleteWorkflowPopupController';
import { openActivitiesScreen } from '../../activities/reminders/openActivitiesScreen';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { AppDispatch } from '../../core/store/AppStore';
import { questionPathActions } from '../../questionpath/questionPathActions';
import { tryStep } from '../tryStep';

/** What the driver can answer to the reminder of an unfinished workflow. */
export const handleIncompleteWorkflowActions = {
  openingWorkflow: 'OPENING_WORKFLOW',
  cancelPressed: 'CANCEL_PRESSED',
  closePressed: 'CLOSE_PRESSED',
} as const;

export type IncompleteWorkflowAction =
  (typeof handleIncompleteWorkflowActions)[keyof typeof handleIncompleteWorkflowActions];

/** Who goes to the workflow is not reminded anew; that begins again when he leaves it. */
export function handleIncompleteWorkflowAction(
  action: IncompleteWorkflowAction,
  shown: boolean,
  dispatch: AppDispatch,
): void {
  logger.info(LogFeatures.QUESTIONPATH, `IncompleteWorkflowPopup | Action: ${action}`);
  if (shown) dispatch(questionPathActions.showIncompleteWorkflowPopup(false));
  if (action === handleIncompleteWorkflowActions.openingWorkflow) openActivitiesScreen(true, dispatch);
  else {
    void tryStep('next reminder of the workflow', () => IncompleteWorkflowPopupController.restart());
  }
}
