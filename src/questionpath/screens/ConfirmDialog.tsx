import { MessageDialog } from '../../core/screens/MessageDialog';
import type { ConfirmDialogProps } from '../workflowTypes';

/** Two ways to go on, and a cross for neither. */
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
