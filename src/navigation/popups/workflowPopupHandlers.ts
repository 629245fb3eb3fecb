import { IncompleteWorkflowPopupController } from '@/activities/reminders/IncompleteWorkflowPopupController';
import { openActivitiesScreenFromPopup } from '@/activities/reminders/openActivitiesScreenFromPopup';
import { WhatHappensPopupController } from '@/activities/reminders/WhatHappensPopupController';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { questionPathActions } from '@/questionpath/questionPathActions';

/** The driver's answers to the reminder of an unfinished workflow. */
export const handleIncompleteWorkflowActions = {
  openingWorkflow: 'OPENING_WORKFLOW',
  cancelPressed: 'CANCEL_PRESSED',
  closePressed: 'CLOSE_PRESSED',
} as const;

export type IncompleteWorkflowAction =
  (typeof handleIncompleteWorkflowActions)[keyof typeof handleIncompleteWorkflowActions];

/**
 * Restarts the interval of the reminder, unless the driver opens the workflow. The reminder then begins again when he
 * leaves that.
 */
export function handleIncompleteWorkflowAction(
  action: IncompleteWorkflowAction,
  shown: boolean,
  dispatch: AppDispatch,
): void {
  logger.info(LogFeatures.QUESTIONPATH, `IncompleteWorkflowPopup | Action: ${action}`);
  if (shown) dispatch(questionPathActions.showIncompleteWorkflowPopup(false));
  if (action === handleIncompleteWorkflowActions.openingWorkflow)
    openActivitiesScreenFromPopup(true, dispatch);
  else {
    void tryStep('next reminder of the workflow', () => IncompleteWorkflowPopupController.restart());
  }
}

/** The driver's answers to the question what he is doing. */
export const handleWhatHappensActions = {
  openingActivitiesScreen: 'OPENING_ACTIVITIES',
  cancelPressed: 'CANCEL_PRESSED',
  closePressed: 'CLOSE_PRESSED',
} as const;

export type WhatHappensAction = (typeof handleWhatHappensActions)[keyof typeof handleWhatHappensActions];

/** Restarts the interval of the question after any answer. */
export function handleWhatHappensAction(
  action: WhatHappensAction,
  shown: boolean,
  dispatch: AppDispatch,
): void {
  logger.info(LogFeatures.QUESTIONPATH, `WhatHappensPopup | Action: ${action}`);
  void tryStep('next reminder of standstill', () => WhatHappensPopupController.restart());
  if (shown) dispatch(questionPathActions.showWhatHappensPopup(false));
  if (action === handleWhatHappensActions.openingActivitiesScreen) {
    openActivitiesScreenFromPopup(false, dispatch);
  }
}
