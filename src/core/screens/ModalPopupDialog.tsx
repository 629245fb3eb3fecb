import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { MessageDialog } from './MessageDialog';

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

/** A notice over a page, shown while `isVisible`. */
export function ModalPopupDialog({
  isVisible = false,
  dialogTitle,
  dialogContent,
  actionText,
  altActionText,
  testID = 'ModalPopupDialog',
  ...others
}: ModalPopupDialogProps) {
  return (
    <MessageDialog
      {...others}
      open={isVisible}
      title={dialogTitle}
      message={dialogContent}
      closeButtonTestId="modalClose"
      action={actionText}
      actionTestId="modalAction"
      altAction={altActionText}
      altActionTestId="modalAltAction"
      testID={testID}
    />
  );
}
