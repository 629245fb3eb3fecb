import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions, type DialogActionsProps } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { IncomingChatSnackbar } from '@/chat/screens/IncomingChatSnackbar';
import { useIsTablet } from '@/core/store/selectors';
import { CoveringPage, Hint, settingStyles } from '../settingParts';

/** The sizes for the pages about the driver's picture, by the size of the window. */
export function usePictureSizes() {
  const { width, height } = useWindowDimensions();
  const isTablet = useIsTablet();
  const isLandscape = width > height;
  // Leaves 300 points for the header and the buttons, even on a phone with a low screen.
  const onPhone = Math.max(120, height - 300);
  return {
    dialog: width - (isLandscape ? 416 : 208),
    avatar: isTablet ? width / (isLandscape ? 5 : 4) : Math.min(width - 32, onPhone),
    cropView: isTablet ? width / (isLandscape ? 5 : 3) : Math.min(width, onPhone),
  };
}

interface PictureFrameProps
  extends Pick<DialogActionsProps, 'action' | 'onAction' | 'disableAction' | 'altAction' | 'onAltAction'> {
  title: string;
  description?: string;
  onClose: () => void;
  /** Whether a sheet covers the page on a phone, so that only its header is shown. */
  isUnderSheet?: boolean;
  children: ReactNode;
}

/** A title, a picture and two buttons: a page on a phone, a dialog on a tablet. */
export function PictureFrame({
  title,
  description,
  onClose,
  isUnderSheet,
  children,
  ...buttons
}: PictureFrameProps) {
  const isTablet = useIsTablet();
  const { dialog } = usePictureSizes();
  if (isTablet) {
    return (
      <Dialog onRequestClose={onClose} containerStyle={{ width: dialog, maxWidth: dialog }}>
        <DialogTitle title={title} onClose={onClose} closeButtonTestId="closeSetting" />
        <View style={styles.inDialog}>
          {children}
          {description && <Hint text={description} />}
        </View>
        <DialogActions actionTestId="pictureAction" altActionTestId="pictureAltAction" {...buttons} />
        <IncomingChatSnackbar isNestedPage disableModal={onClose} />
      </Dialog>
    );
  }
  return (
    <CoveringPage title={title} description={description} closeIcon="close" onClose={onClose}>
      {!isUnderSheet && (
        <>
          <View style={styles.onPage}>{children}</View>
          <Divider />
          <View style={settingStyles.buttons}>
            <Button testID="pictureAltAction" variant="outlined" width="auto" onPress={buttons.onAltAction}>
              {buttons.altAction}
            </Button>
            <Button
              testID="pictureAction"
              width="auto"
              disabled={buttons.disableAction}
              onPress={buttons.onAction}
            >
              {buttons.action}
            </Button>
          </View>
        </>
      )}
    </CoveringPage>
  );
}

const styles = StyleSheet.create({
  inDialog: { alignItems: 'center', gap: 16, paddingTop: 16 },
  onPage: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
});
