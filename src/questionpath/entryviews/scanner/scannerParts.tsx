import { ButtonGroup } from 'component-kit/basics/ButtonGroup';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { barcodeScannerActions } from '@/questionpath/state/barcodeScannerActions';

const styles = StyleSheet.create({
  label: { fontSize: 16, lineHeight: 24 },
});

/** Buttons that a driver can hit with gloves on, with short enough labels for the controls beside them. */
export const buttonLook = { size: 'large', width: 'auto', titleStyle: styles.label } as const;

/** The driver chooses whether the pallets that he scans next are loaded or unloaded. */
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

/** Shown when the driver has scanned a barcode that is not planned, and the company allows no others. */
export function UnplannedBarcodeAlert({ onClose }: { onClose: () => void }) {
  const t = useTranslate();
  return (
    <Alert
      type="error"
      message={t(
        'planningPage.workflow.setScanPage.barcodeUnplannedNotAllowed',
        'Adding unplanned barcode is not allowed',
      )}
      close
      onClose={onClose}
    />
  );
}
