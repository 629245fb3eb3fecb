import { openActivitiesScreen } from '../../activities/reminders/openActivitiesScreen';
import { WhatHappensPopupController } from '../../activities/reminders/WhatHappensPopupController';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { AppDispatch } from '../../core/store/AppStore';
import { questionPathActions } from '../../questionpath/questionPathActions';
import { tryStep } from '../tryStep';

/** What the driver can answer to the question what he is doing. */
export const handleWhatHappensActions = {
  openingActivitiesScreen: 'OPENING_ACTIVITIES',
  cancelPressed: 'CANCEL_PRESSED',
  closePressed: 'CLOSE_PRESSED',
} as const;

export type WhatHappensAction = (typeof handleWhatHappensActions)[keyof typeof handleWhatHappensActions];

/** Whatever the answer, the next reminder is timed from now. */
export function handleWhatHappensAction(
  action: WhatHappensAction,
  shown: boolean,
  dispatch: AppDispatch,
): void {
  logger.info(LogFeatures.QUESTIONPATH, `WhatHappensPopup | Action: ${action}`);
  void tryStep('next reminder of standstill', () => WhatHappensPopupController.restart());
  if (shown) dispatch(questionPathActions.showWhatHappensPopup(false));
  if (action === handleWhatHappensActions.openingActivitiesScreen) {
    openActivitiesScreen(false, dispatch);
  }
}
