import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useSelector } from 'react-redux';
import { incompleteWorkflowTexts } from '../../activities/reminders/incompleteWorkflowTexts';
import { trackingConstants } from '../../core/constants/trackingConstants';
import { MessageDialog } from '../../core/screens/MessageDialog';
import type { RootState } from '../../core/store/RootState';
import { serverText } from '../../questionpath/serverText';
import type { ReminderProps } from './ReminderProps';

/** A workflow was begun and left. Who drives is only told so: going on with it has to wait. */
export function IncompleteWorkflowPopup({ open = false, onClose, onDismiss, onAccept }: ReminderProps) {
  const t = useTranslate();
  const isDriving = useSelector(
    ({ driveState }: RootState) => driveState.state === trackingConstants.DRIVING,
  );
  const workflow = useSelector(({ questionPath }: RootState) => questionPath.activities.currentAction);
  const workflowName = serverText(workflow?.textId) ?? workflow?.englishName ?? '';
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
