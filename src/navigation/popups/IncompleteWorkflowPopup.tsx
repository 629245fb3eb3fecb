import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useSelector } from 'react-redux';
import { trackingConstants } from '../../core/constants/trackingConstants';
import type { RootState } from '../../core/store/RootState';
import { serverText } from '../../questionpath/serverText';
import { ReminderDialog } from './ReminderDialog';
import type { ReminderProps } from './ReminderProps';

/** A workflow was begun and left. Who drives is only told so: going on with it has to wait. */
export function IncompleteWorkflowPopup({ open = false, onClose, onDismiss, onAccept }: ReminderProps) {
  const t = useTranslate();
  const isDriving = useSelector(
    ({ driveState }: RootState) => driveState.state === trackingConstants.DRIVING,
  );
  const workflow = useSelector(({ questionPath }: RootState) => questionPath.activities.currentAction);
  const workflowName = serverText(workflow?.textId) ?? workflow?.englishName ?? '';
  const dialog = {
    open,
    title: t('questionPath.incompleteWorkflowPopup.title', 'Workflow incomplete'),
    closeButtonTestId: 'incompleteWorkflowPopupCloseBtn',
    onClose,
  };

  if (isDriving) {
    return (
      <ReminderDialog
        {...dialog}
        body={t(
          'questionPath.incompleteWorkflowPopup.bodyWhileDriving',
          'You are driving, but the workflow {{workflowName}} is not finished. Stop where it is safe and finish it first.',
          { workflowName },
        )}
        action={t('questionPath.incompleteWorkflowPopup.actionGotIt', 'Got it!')}
        onAction={onClose}
      />
    );
  }
  return (
    <ReminderDialog
      {...dialog}
      body={t(
        'questionPath.incompleteWorkflowPopup.bodyWhileNotDriving',
        'The workflow {{workflowName}} is not finished yet. Do you want to go on with it?',
        { workflowName },
      )}
      action={t('questionPath.incompleteWorkflowPopup.actionGotoWorkflow', 'Go to workflow')}
      actionTestId="incompleteWorkflowActionGotoWf"
      onAction={onAccept}
      altAction={t('questionPath.incompleteWorkflowPopup.actionCancel', 'Cancel')}
      altActionTestId="incompleteWorkflowPopupCancelBtn"
      onAltAction={onDismiss}
    />
  );
}
