/*
 * Tells the driver that the idle camera was closed and lets him open it again. The scanner sets
 * `isQPCameraTimeOut` in the store just before it closes, and `IdleCameraDialog` is open as long
 * as that flag is set. `CameraTimeoutDialog` holds only the texts and buttons and knows nothing of
 * the store.
 */
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { ConfirmDialog } from '@/questionpath/screens/ConfirmDialog';
import type { CameraTimeoutDialogProps } from '@/questionpath/workflowTypes';

/** Shown when the camera has closed because nobody used it. */
export function IdleCameraDialog({ onOpenCamera }: { onOpenCamera: () => void }) {
  const dispatch = useDispatch();
  const isTimeOut = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraTimeOut);
  // Clearing the flag is what closes the dialog, so each way out of it has to come through here.
  const close = () => dispatch(questionPathCreators.setQPCameraTimeOut(false));
  return (
    <CameraTimeoutDialog
      open={isTimeOut}
      onClose={close}
      onCancel={close}
      onOpenCamera={() => {
        // The flag goes first; otherwise the dialog would still be open when the camera returns.
        close();
        onOpenCamera();
      }}
    />
  );
}

/** Says why the camera has closed, and offers to open it again. */
export function CameraTimeoutDialog({ open, onClose, onCancel, onOpenCamera }: CameraTimeoutDialogProps) {
  // Takes `open` and the callbacks from its parent and keeps no state, so pressing a button does
  // not close it by itself.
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
