import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { BarcodeCameraHandle } from '@/platform/barcode/barcodeCameraTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { BarcodeScanState, barcodeScannerActions } from '@/questionpath/state/barcodeScannerActions';
import type { BarcodeScannerProps } from '@/questionpath/workflowTypes';
import { BarcodeScanner } from './BarcodeScanner';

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
        // The picture is not used: taking it wakes up the camera.
        camera.current?.takePicture(pictureQuality).catch(() => undefined);
      }}
    />
  );
}

/** Reports each barcode of the device's own scanner, also when it is the same one again. */
export function useDeviceBarcodes(onBarcode: (barcode: string) => void): void {
  const store = useStore<RootState>();
  const count = useSelector(({ barcodeScanner }: RootState) => barcodeScanner.zebraBarcodeCount);
  const seen = useRef(count);
  const report = useEffectEvent(() => {
    const barcode = store.getState().barcodeScanner.zebraBarcodeValue;
    if (barcode) onBarcode(barcode);
  });
  useEffect(() => {
    if (seen.current === count) return;
    seen.current = count;
    report();
  }, [count]);
  useEffect(
    () => () => {
      store.dispatch(barcodeScannerActions.updateZebrabarcodeValue());
    },
    [store],
  );
}
