import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { questionPathCreators } from '../../actions/questionPathCreators';
import { CameraTimeoutDialog } from '../CameraTimeoutDialog';

/** Shown when the camera has closed because nobody used it. */
export function IdleCameraDialog({ onOpenCamera }: { onOpenCamera: () => void }) {
  const dispatch = useDispatch();
  const isTimeOut = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraTimeOut);
  const close = () => dispatch(questionPathCreators.setQPCameraTimeOut(false));
  return (
    <CameraTimeoutDialog
      open={isTimeOut}
      onClose={close}
      onCancel={close}
      onOpenCamera={() => {
        close();
        onOpenCamera();
      }}
    />
  );
}
