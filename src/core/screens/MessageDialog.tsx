import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions, type DialogActionsProps } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { useTheme } from 'component-kit/themes/useTheme';
import type { DialogProps } from 'component-kit/types/DialogProps';
import { StyleSheet } from 'react-native';

type Buttons = Pick<
  DialogActionsProps,
  'action' | 'onAction' | 'actionTestId' | 'altAction' | 'onAltAction' | 'altActionTestId'
>;

interface MessageDialogProps
  extends Buttons,
    Pick<DialogProps, 'open' | 'testID' | 'containerStyle' | 'children'> {
  title: string;
  message?: string;
  /** Called for the cross and for the phone's back key. */
  onClose?: () => void;
  titleTestId?: string;
  closeButtonTestId?: string;
}

/** A title with a cross, a text and up to two buttons. It never closes itself, and a touch beside it does nothing. */
export function MessageDialog({
  open,
  title,
  message,
  onClose,
  titleTestId = 'DialogTitle',
  closeButtonTestId,
  testID,
  containerStyle,
  children,
  ...buttons
}: MessageDialogProps) {
  const { primary } = useTheme().colors.palette.text;
  return (
    <Dialog
      open={open}
      onRequestClose={onClose}
      containerStyle={[styles.box, containerStyle]}
      testID={testID}
    >
      <DialogTitle
        testID={titleTestId}
        title={title}
        onClose={onClose}
        closeButtonTestId={closeButtonTestId}
      />
      {message ? (
        <Typography variant="body1" style={[styles.message, { color: primary }]} testID="dialogContent">
          {message}
        </Typography>
      ) : null}
      {children}
      <DialogActions testID="dialogActions" {...buttons} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  message: { margin: 16 },
});
