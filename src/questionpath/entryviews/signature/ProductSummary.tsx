import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';

/** What the customer signs for: how many of the products were scanned. */
export function ProductSummary() {
  const t = useTranslate();
  const records = useSelector(({ setScan }: RootState) => setScan.barcodes);
  const showsAdded = useSelector(
    ({ config }: RootState) => config.planning.scan.unplannedProduct === 'AllowedAfterConfirmation',
  );
  const planned = records.filter(({ isPlanned }) => isPlanned);
  const done = planned.filter(({ completed }) => completed);
  const item = t('questionPath.scanTypographies.item', 'item');
  return (
    <>
      <View style={styles.counts}>
        <Count
          label={t('questionPath.category.done', 'Done')}
          count={`${done.length}/${planned.length} ${item}`}
        />
        {showsAdded && (
          <Count
            label={t('questionPath.category.added', 'Added')}
            count={`${records.length - planned.length} ${item}`}
          />
        )}
      </View>
      <Divider variant="dashed" />
    </>
  );
}

const Count = ({ label, count }: { label: string; count: string }) => (
  <View>
    <Typography variant="body2">{label}</Typography>
    <Typography variant="body1Semibold">{count}</Typography>
  </View>
);

const styles = StyleSheet.create({ counts: { flexDirection: 'row', gap: 32, marginVertical: 8 } });
