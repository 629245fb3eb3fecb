import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { incompleteWorkflowTexts } from '@/activities/reminders/incompleteWorkflowTexts';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { WORKFLOW_CHANNEL_ID } from '@/core/notifications/notificationConstants';
import { notificationSound } from '@/core/notifications/notificationSound';
import { MessageDialog } from '@/core/screens/MessageDialog';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { actionName } from '@/questionpath/serverText';
import {
  handleIncompleteWorkflowAction,
  handleIncompleteWorkflowActions,
  handleWhatHappensAction,
  handleWhatHappensActions,
  type IncompleteWorkflowAction,
  type WhatHappensAction,
} from './workflowPopupHandlers';

interface ReminderProps {
  open?: boolean;
  /** Called for the cross. */
  onClose: () => void;
  /** Called for "Cancel". */
  onDismiss: () => void;
  /** Called for the button that leads to the activities or to the workflow. */
  onAccept: () => void;
}

const stopSound = () => void notificationSound.playNotification(WORKFLOW_CHANNEL_ID, true);

/** The reminders to choose an activity, and to finish a workflow. */
export function WorkflowPopups() {
  const dispatch = useDispatch<AppDispatch>();
  const isWhatHappensOpen = useSelector(({ questionPath }: RootState) => questionPath.showWhatHappensPopup);
  const isIncompleteOpen = useSelector(
    ({ questionPath }: RootState) => questionPath.showIncompleteWorkflowPopup,
  );
  useSilenceAfter(isWhatHappensOpen);
  useSilenceAfter(isIncompleteOpen);

  const answerWhatHappens = (action: WhatHappensAction) => () => {
    stopSound();
    handleWhatHappensAction(action, isWhatHappensOpen, dispatch);
  };
  const answerIncomplete = (action: IncompleteWorkflowAction) => () =>
    handleIncompleteWorkflowAction(action, isIncompleteOpen, dispatch);

  return (
    <>
      <WhatHappensPopup
        open={isWhatHappensOpen}
        onClose={answerWhatHappens(handleWhatHappensActions.closePressed)}
        onDismiss={answerWhatHappens(handleWhatHappensActions.cancelPressed)}
        onAccept={answerWhatHappens(handleWhatHappensActions.openingActivitiesScreen)}
      />
      <IncompleteWorkflowPopup
        open={isIncompleteOpen}
        onClose={answerIncomplete(handleIncompleteWorkflowActions.closePressed)}
        onDismiss={answerIncomplete(handleIncompleteWorkflowActions.cancelPressed)}
        onAccept={answerIncomplete(handleIncompleteWorkflowActions.openingWorkflow)}
      />
    </>
  );
}

/** Stops a repeating sound when its reminder closes, by the driver, a vehicle that drives off or a sign-out. */
function useSilenceAfter(isOpen: boolean): void {
  const store = useStore<RootState>();
  useEffect(() => {
    if (!isOpen) return undefined;
    return () => {
      if (store.getState().config.general.eventSound === 'RepetitiveBeep') stopSound();
    };
  }, [isOpen, store]);
}

/** Asks what the driver is doing at a standstill. */
function WhatHappensPopup({ open, onClose, onDismiss, onAccept }: ReminderProps) {
  const t = useTranslate();
  return (
    <MessageDialog
      open={open}
      title={t('questionPath.whatHappensPopup.titleActivityUnknown', 'Activity unknown')}
      closeButtonTestId="whatHappensPopupCloseBtn"
      onClose={onClose}
      message={t(
        'questionPath.whatHappensPopup.bodyStandstillDetected',
        "Standstill detected. What's happening? Please select a new activity.",
      )}
      action={t('questionPath.whatHappensPopup.actionGotoActivities', 'Go to activities')}
      actionTestId="whatHappensGoToActButton"
      onAction={onAccept}
      altAction={t('questionPath.whatHappensPopup.actionCancel', 'Cancel')}
      altActionTestId="whatHappensCancelButton"
      onAltAction={onDismiss}
    />
  );
}

/** Reminds the driver of a workflow that he has not finished. While driving he cannot open it from here. */
function IncompleteWorkflowPopup({ open = false, onClose, onDismiss, onAccept }: ReminderProps) {
  const t = useTranslate();
  const isDriving = useSelector(
    ({ driveState }: RootState) => driveState.state === trackingConstants.DRIVING,
  );
  const workflow = useSelector(({ questionPath }: RootState) => questionPath.activities.currentAction);
  const workflowName = actionName(workflow) ?? '';
  const texts = incompleteWorkflowTexts(t, isDriving, workflowName);
  const dialog = {
    open,
    title: texts.title,
    message: texts.message,
    closeButtonTestId: 'incompleteWorkflowPopupCloseBtn',
    onClose,
  };

  if (isDriving) return <MessageDialog {...dialog} action={texts.gotIt} onAction={onClose} />;
  return (
    <MessageDialog
      {...dialog}
      action={texts.gotoWorkflow}
      actionTestId="incompleteWorkflowActionGotoWf"
      onAction={onAccept}
      altAction={texts.cancel}
      altActionTestId="incompleteWorkflowPopupCancelBtn"
      onAltAction={onDismiss}
    />
  );
}
