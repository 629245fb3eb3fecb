import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useStore } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import type { BarcodeCameraHandle } from '../../../platform/barcodeCameraTypes';
import { barcodeScannerActions } from '../../actions/barcodeScannerActions';
import { questionPathCreators } from '../../actions/questionPathCreators';
import { BarcodeScanState } from '../../state/BarcodeScanState';
import type { BarcodeScannerProps } from '../../workflowTypes';
import { BarcodeScanner } from '../BarcodeScanner';

const pictureQuality = 0.5;

type ScannerCameraProps = Omit<
  BarcodeScannerProps,
  'takePicture' | 'cameraRef' | 'continuousScan' | 'exitOnSuccess'
> & {
  /** The last barcode was refused. */
  hasError?: boolean;
  clearMessage: () => void;
};

/** The camera of an entry in which the driver scans one barcode after the other. */
export function ScannerCamera({ hasError = false, ...props }: ScannerCameraProps) {
  const dispatch = useDispatch();
  const store = useStore<RootState>();
  const camera = useRef<BarcodeCameraHandle>(null);

  const begin = useEffectEvent(() => {
    dispatch(questionPathCreators.setQPCameraVisible(true));
    props.clearMessage();
  });
  useEffect(() => begin(), []);

  useEffect(() => {
    if (hasError || store.getState().barcodeScanner.scanState !== BarcodeScanState.ManualEntry) return;
    dispatch(barcodeScannerActions.updateScannerState(BarcodeScanState.idle));
  }, [hasError, dispatch, store]);

  return (
    <BarcodeScanner
      {...props}
      continuousScan
      cameraRef={camera}
      takePicture={() => {
        // Only wakes the camera up.
        camera.current?.takePicture(pictureQuality).catch(() => undefined);
      }}
    />
  );
}
