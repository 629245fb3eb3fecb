import { Dialog } from 'component-kit/basics/Dialog';
import { Typography } from 'component-kit/basics/Typography';
import { DialogActions } from 'component-kit/layout/DialogActions';
import { DialogTitle } from 'component-kit/layout/DialogTitle';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

export interface ModalPopupDialogProps {
  isVisible?: boolean;
  dialogTitle: string;
  dialogContent?: string;
  /** Without a text the button is left out. */
  actionText?: string;
  onAction?: () => void;
  altActionText?: string;
  onAltAction?: () => void;
  onClose?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
}

/** A notice with a cross and up to two buttons. It never closes itself, and a touch beside it does nothing. */
export function ModalPopupDialog({
  isVisible = false,
  dialogTitle,
  dialogContent,
  actionText,
  onAction,
  altActionText,
  onAltAction,
  onClose,
  containerStyle,
  testID = 'ModalPopupDialog',
  children,
}: ModalPopupDialogProps) {
  const { primary } = useTheme().colors.palette.text;
  return (
    <Dialog
      open={isVisible}
      onRequestClose={onClose}
      containerStyle={[styles.box, containerStyle]}
      testID={testID}
    >
      <DialogTitle
        testID="DialogTitle"
        title={dialogTitle}
        onClose={onClose}
        closeButtonTestId="modalClose"
      />
      {dialogContent ? (
        <Typography variant="body1" style={[styles.content, { color: primary }]} testID="dialogContent">
          {dialogContent}
        </Typography>
      ) : null}
      {children}
      <DialogActions
        testID="dialogActions"
        action={actionText}
        onAction={onAction}
        actionTestId="modalAction"
        altAction={altActionText}
        onAltAction={onAltAction}
        altActionTestId="modalAltAction"
      />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  content: { margin: 16 },
});
