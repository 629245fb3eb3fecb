import { Dialog } from 'component-kit/basics/Dialog';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { DialogActions } from 'component-kit/layout/DialogActions';
import { DialogTitle } from 'component-kit/layout/DialogTitle';
import { StyleSheet } from 'react-native';
import type { SetScanDialogProps } from '../workflowTypes';

/** A barcode that nobody has planned: the driver adds it, or learns that he cannot. */
export function SetScanDialog({
  open,
  onClose,
  onAccept,
  onDismiss,
  message,
  scanConfig,
}: SetScanDialogProps) {
  const t = useTranslate();
  const text = (key: string, english: string) =>
    t(`planningPage.workflow.setScanPage.dialog.${key}`, english);
  return (
    <Dialog open={open} onRequestClose={onClose} containerStyle={styles.box} testID="setScanDialog">
      <DialogTitle title={text('title', 'Unplanned barcode')} onClose={onClose} />
      <Typography style={styles.message}>{message}</Typography>
      {scanConfig === 'AllowedAfterConfirmation' ? (
        <DialogActions
          action={text('allowed.proceed', 'Got it')}
          onAction={onAccept}
          altAction={text('allowed.no', 'No')}
          onAltAction={onDismiss}
        />
      ) : (
        <DialogActions action={text('notAllowed.proceed', "Yes, i'm sure")} onAction={onDismiss} />
      )}
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  message: { paddingHorizontal: 16, paddingBottom: 16 },
});
