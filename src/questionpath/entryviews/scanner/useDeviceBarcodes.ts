import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { barcodeScannerActions } from '../../actions/barcodeScannerActions';

/** Reports each barcode of the device's own scanner, the same one twice too. */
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
