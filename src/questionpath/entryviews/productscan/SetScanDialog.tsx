import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { MessageDialog } from '@/core/screens/MessageDialog';
import type { SetScanDialogProps } from '@/questionpath/workflowTypes';

/** A barcode that is not planned: the driver adds it, or is told that he cannot. */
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
  const buttons =
    scanConfig === 'AllowedAfterConfirmation'
      ? {
          action: text('allowed.proceed', 'Got it'),
          onAction: onAccept,
          altAction: text('allowed.no', 'No'),
          onAltAction: onDismiss,
        }
      : { action: text('notAllowed.proceed', "Yes, i'm sure"), onAction: onDismiss };
  return (
    <MessageDialog
      open={open}
      testID="setScanDialog"
      title={text('title', 'Unplanned barcode')}
      message={message}
      onClose={onClose}
      {...buttons}
    />
  );
}
