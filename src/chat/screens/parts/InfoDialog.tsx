import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { StyleSheet } from 'react-native';

interface InfoDialogProps {
  showDialog: boolean;
  title: string;
  message: string;
  actionText: string;
  onAction: () => void;
}

/** A notice that the driver has to confirm: its one button is the only way out. */
export function InfoDialog({ showDialog, title, message, actionText, onAction }: InfoDialogProps) {
  return (
    <Dialog testID="infoDialog" open={showDialog} containerStyle={infoDialogStyles.box}>
      <DialogTitle title={title} leftIcon={false} />
      <Divider />
      <Typography variant="body1" style={infoDialogStyles.message}>
        {message}
      </Typography>
      <DialogActions action={actionText} onAction={() => onAction()} />
    </Dialog>
  );
}

const infoDialogStyles = StyleSheet.create({
  box: { maxWidth: 480 },
  message: { margin: 24 },
});
