import { Dialog } from 'component-kit/basics/Dialog';
import { Typography } from 'component-kit/basics/Typography';
import { DialogActions } from 'component-kit/layout/DialogActions';
import { DialogTitle } from 'component-kit/layout/DialogTitle';
import { StyleSheet } from 'react-native';
import type { ConfirmDialogProps } from '../workflowTypes';

/** Two ways to go on, and a cross for neither. */
export function ConfirmDialog({ open, title, description, buttons, onClose }: ConfirmDialogProps) {
  const { action, altAction } = buttons;
  const close = () => onClose?.(false);
  return (
    <Dialog open={open} onRequestClose={close} containerStyle={styles.box} testID="confirmDialog">
      <DialogTitle title={title} onClose={close} />
      {description ? <Typography style={styles.description}>{description}</Typography> : null}
      <DialogActions
        action={action.buttonText}
        onAction={action.onPress}
        altAction={altAction.buttonText}
        onAltAction={altAction.onPress}
      />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  description: { paddingHorizontal: 16, paddingBottom: 16 },
});
