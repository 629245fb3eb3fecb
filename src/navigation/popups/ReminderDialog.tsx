import { Dialog } from 'component-kit/basics/Dialog';
import { Typography } from 'component-kit/basics/Typography';
import { DialogActions, type DialogActionsProps } from 'component-kit/layout/DialogActions';
import { DialogTitle } from 'component-kit/layout/DialogTitle';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet } from 'react-native';

export interface ReminderDialogProps extends DialogActionsProps {
  open?: boolean;
  title: string;
  closeButtonTestId: string;
  onClose: () => void;
  body: string;
}

/** What both reminders look like. */
export function ReminderDialog({
  open = false,
  title,
  closeButtonTestId,
  onClose,
  body,
  ...actions
}: ReminderDialogProps) {
  const { primary } = useTheme().colors.palette.text;
  return (
    <Dialog open={open} onRequestClose={onClose} containerStyle={styles.box}>
      <DialogTitle title={title} onClose={onClose} closeButtonTestId={closeButtonTestId} />
      <Typography variant="body1" style={[styles.body, { color: primary }]}>
        {body}
      </Typography>
      <DialogActions {...actions} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  body: { margin: 16 },
});
