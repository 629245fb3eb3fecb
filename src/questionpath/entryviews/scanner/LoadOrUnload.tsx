import { ButtonGroup } from 'component-kit/basics/ButtonGroup';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { barcodeScannerActions } from '../../actions/barcodeScannerActions';

/** Whether the pallets that are scanned next come on or go off the vehicle. */
export function LoadOrUnload({ labels }: { labels: readonly [load: string, unload: string] }) {
  const dispatch = useDispatch();
  const selectedIndex = useSelector(({ barcodeScanner }: RootState) => barcodeScanner.amountSelectedIndex);
  return (
    <ButtonGroup
      testID="loadOrUnload"
      buttons={labels}
      selectedIndex={selectedIndex}
      onPress={(index) => dispatch(barcodeScannerActions.amountSelectedIndex(index))}
    />
  );
}
