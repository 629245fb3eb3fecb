import { Dialog } from 'component-kit/basics/Dialog';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { DialogActions } from 'component-kit/layout/DialogActions';
import { DialogTitle } from 'component-kit/layout/DialogTitle';
import { StyleSheet } from 'react-native';
import type { LinkDialogProps } from '../workflowTypes';

/** Tells the driver that his device cannot open what he has tapped. */
export function LinkDialog({ dialogVisible, dialogType, dialogClose }: LinkDialogProps) {
  const t = useTranslate();
  const key = `questionPath.hyperlinkAndShare.${dialogType}`;
  const text = t(`${key}Desc`, "This link can't be opened because the app is not installed on your device.");
  return (
    <Dialog open={dialogVisible} onRequestClose={dialogClose} containerStyle={styles.box} testID="linkDialog">
      <DialogTitle
        title={t(`${key}Title`, "Link can't be opened")}
        closeButtonTestId="noLinkClose"
        onClose={dialogClose}
      />
      <Typography style={styles.text}>{text}</Typography>
      <DialogActions
        action={t(`${key}Action`, 'Got it')}
        actionTestId="noLinkAccept"
        onAction={dialogClose}
      />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  text: { paddingHorizontal: 16, paddingBottom: 16 },
});
