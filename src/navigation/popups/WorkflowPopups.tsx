import { useEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { notificationSound } from '../../core/notifications/notificationSound';
import { WORKFLOW_CHANNEL_ID } from '../../core/notifications/workflowChannel';
import type { AppDispatch } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import {
  handleIncompleteWorkflowAction,
  handleIncompleteWorkflowActions,
  type IncompleteWorkflowAction,
} from './handleIncompleteWorkflowAction';
import {
  handleWhatHappensAction,
  handleWhatHappensActions,
  type WhatHappensAction,
} from './handleWhatHappensAction';
import { IncompleteWorkflowPopup } from './IncompleteWorkflowPopup';
import { WhatHappensPopup } from './WhatHappensPopup';

const stopSound = () => void notificationSound.playNotification(WORKFLOW_CHANNEL_ID, true);

/** Reminds the driver of what he has to choose or to finish. */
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

/** A repeating sound ends with its reminder, whoever closes it: the driver, a vehicle that drives off, a sign-out. */
function useSilenceAfter(isOpen: boolean): void {
  const store = useStore<RootState>();
  useEffect(() => {
    if (!isOpen) return undefined;
    return () => {
      if (store.getState().config.general.eventSound === 'RepetitiveBeep') stopSound();
    };
  }, [isOpen, store]);
}
