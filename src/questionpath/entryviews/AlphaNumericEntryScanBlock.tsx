import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { StyleSheet, View } from 'react-native';

/** Offers the camera below a text field. */
export function AlphaNumericEntryScanBlock({ onShowScanner }: { onShowScanner: () => void }) {
  const t = useTranslate();
  return (
    <View style={styles.block}>
      <Divider />
      <Typography variant="body1">
        {t('planningPage.workflow.barcode.scanViaCamera', 'Or scan via your camera.')}
      </Typography>
      <View style={styles.button}>
        <Button
          variant="outlined"
          size="large"
          startIcon={<Icon type="icomoon">scan-document</Icon>}
          onPress={onShowScanner}
          testID="scanBarcodeButton"
        >
          {t('planningPage.workflow.barcode.scanBarcode', 'Scan barcode')}
        </Button>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 16, marginTop: 24 },
  button: { alignSelf: 'flex-start' },
});
