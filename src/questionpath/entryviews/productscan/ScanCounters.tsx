import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { canAddProducts, type SortedScanRecords, sortScanRecords } from './scanRecords';

/** How many products are done, and how many the driver has added. */
export function ScanCounters({ toDo, done, added }: SortedScanRecords) {
  const t = useTranslate();
  const canAdd = useSelector(canAddProducts);
  return (
    <View style={styles.counters}>
      <View>
        <Typography variant="body2">{t('questionPath.category.done', 'Done')}</Typography>
        <Typography
          variant="h6"
          testID="doneCount"
        >{`${done.length}/${toDo.length + done.length}`}</Typography>
      </View>
      {canAdd && (
        <View>
          <Typography variant="body2">{t('questionPath.category.added', 'Added')}</Typography>
          <Typography variant="h6" testID="addedCount">{`${added.length}`}</Typography>
        </View>
      )}
    </View>
  );
}

/** The counters over the picture of the camera. */
export function ScanCounterBar() {
  const records = useSelector(({ setScan }: RootState) => setScan.barcodes);
  return <ScanCounters {...sortScanRecords(records)} />;
}

const styles = StyleSheet.create({
  counters: { flexDirection: 'row', gap: 32 },
});
