import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ConfirmDialog } from '../screens/ConfirmDialog';
import type { CameraTimeoutDialogProps } from '../workflowTypes';

/** Tells why the camera is gone, and offers it again. */
export function CameraTimeoutDialog({ open, onClose, onCancel, onOpenCamera }: CameraTimeoutDialogProps) {
  const t = useTranslate();
  return (
    <ConfirmDialog
      open={open}
      title={t('questionPath.workflow.closeScannerDialog.title', 'Camera closed')}
      description={t(
        'questionPath.workflow.closeScannerDialog.message',
        'We closed your idle camera screen to avoid possible device overheating.',
      )}
      buttons={{
        action: {
          buttonText: t('questionPath.workflow.closeScannerDialog.actionOpenCamera', 'Open Camera'),
          onPress: onOpenCamera,
        },
        altAction: {
          buttonText: t('questionPath.workflow.closeScannerDialog.actionCancel', 'Cancel'),
          onPress: onCancel,
        },
      }}
      onClose={onClose}
    />
  );
}
