import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { StyleSheet, View } from 'react-native';
import { buttonLook } from '../scanner/buttonLook';
import { UnplannedBarcodeAlert } from '../scanner/UnplannedBarcodeAlert';
import { ScanCounters } from './ScanCounters';
import type { SortedScanRecords } from './sortScanRecords';

interface ScanHeaderProps {
  records: SortedScanRecords;
  /** The barcode that was scanned last is not planned, and none can be added. */
  isNotAllowed: boolean;
  onCloseAlert: () => void;
  onScan: () => void;
}

export function ScanHeader({ records, isNotAllowed, onCloseAlert, onScan }: ScanHeaderProps) {
  const t = useTranslate();
  return (
    <View style={styles.header}>
      {isNotAllowed && <UnplannedBarcodeAlert onClose={onCloseAlert} />}
      <Typography variant="h6">{t('questionPath.scanTypographies.scanProducts', 'Scan products')}</Typography>
      <View style={styles.line}>
        <ScanCounters {...records} />
        <Button
          {...buttonLook}
          variant="outlined"
          testID="openScanner"
          startIcon={<Icon type="icomoon">scan-document</Icon>}
          onPress={onScan}
        >
          {t('questionPath.scanTypographies.scanButton', 'Scan')}
        </Button>
      </View>
      <Divider variant="dashed" />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 8, paddingTop: 8 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
});
