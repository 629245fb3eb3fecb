import { useTranslate } from 'component-kit/i18n/TranslateContext';
import type { CloseWorkflowDialogProps } from '../workflowTypes';
import { ConfirmDialog } from './ConfirmDialog';

const doNothing = () => undefined;

/** Asks a driver who leaves a workflow whether his answers are kept. */
export function CloseWorkflowDialog({
  open,
  onClose,
  onSave = doNothing,
  onDismiss = doNothing,
}: CloseWorkflowDialogProps) {
  const t = useTranslate();
  return (
    <ConfirmDialog
      open={open}
      title={t('questionPath.closeWorkflowPopup.title', 'Close workflow')}
      description={t(
        'questionPath.closeWorkflowPopup.popupText',
        'Progress will be lost when you close the qp without saving',
      )}
      buttons={{
        action: {
          onPress: onSave,
          buttonText: t('questionPath.closeWorkflowPopup.saveButton', 'Save progress'),
        },
        altAction: {
          onPress: onDismiss,
          buttonText: t('questionPath.closeWorkflowPopup.discardButton', 'Discard'),
        },
      }}
      onClose={onClose}
    />
  );
}
