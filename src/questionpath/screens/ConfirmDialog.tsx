import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { MessageDialog } from '@/core/screens/MessageDialog';
import type { CloseWorkflowDialogProps, ConfirmDialogProps } from '../workflowTypes';

const doNothing = () => undefined;

/** A message with two buttons, and a cross that chooses neither. */
export function ConfirmDialog({ open, title, description, buttons, onClose }: ConfirmDialogProps) {
  const { action, altAction } = buttons;
  return (
    <MessageDialog
      open={open}
      testID="confirmDialog"
      title={title}
      message={description}
      onClose={() => onClose?.(false)}
      action={action.buttonText}
      onAction={action.onPress}
      altAction={altAction.buttonText}
      onAltAction={altAction.onPress}
    />
  );
}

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
