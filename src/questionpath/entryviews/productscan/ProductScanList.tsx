import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import type { ReactNode } from 'react';
import { SectionList, type SectionListProps, StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { NumberOfLines } from '@/core/configuration/options/configurationOptions';
import type { RootState } from '@/core/store/storeTypes';
import { QPStickyHeader } from '@/questionpath/screens/bars/QPStickyHeader';
import type { ScanRecord } from '@/questionpath/state/setScanReducer';
import { type ScanCategory, ScanItemBlock } from './ScanItemBlock';
import type { SortedScanRecords } from './scanRecords';
import { canAddProducts } from './scanRecords';

interface ScanSection {
  category: ScanCategory;
  data: ScanRecord[];
}

interface ProductScanListProps {
  records: SortedScanRecords;
  header: ReactNode;
  onToggle: (record: ScanRecord) => void;
}

export function ProductScanList({ records, header, onToggle }: ProductScanListProps) {
  const t = useTranslate();
  const canAdd = useSelector(canAddProducts);
  const { manualCheckOff, numberOfLines } = useSelector(({ config }: RootState) => config.planning.scan);
  const { toDo, done, added } = records;
  const sections: ScanSection[] = [
    { category: 'toDo', data: toDo },
    { category: 'done', data: done },
    { category: 'added', data: canAdd ? added : [] },
  ];
  return (
    <QPStickyHeader<SectionListProps<ScanRecord, ScanSection>>
      ListComponent={SectionList}
      header={header}
      sections={sections.filter(({ data }) => data.length > 0)}
      keyExtractor={(_, index) => String(index)}
      stickySectionHeadersEnabled={false}
      renderSectionHeader={({ section }) =>
        section.category === 'toDo' ? (
          <Typography variant="body1Semibold" style={styles.heading}>
            {t('questionPath.category.toDo', 'To do')}
          </Typography>
        ) : null
      }
      renderItem={({ item, index, section: { category, data } }) => (
        <ScanItemBlock
          title={item.barcode}
          subtitle={item.desc}
          category={category}
          amountOfCommentLines={NumberOfLines[numberOfLines ?? 'OnlyTitle']}
          manualEntry={manualCheckOff === 'Available'}
          onToggle={() => onToggle(item)}
          isLast={index === data.length - 1}
          showDivider={item.isPlanned && added.length > 0}
        />
      )}
      ListEmptyComponent={<NothingToScan canAdd={canAdd} />}
    />
  );
}

function NothingToScan({ canAdd }: { canAdd: boolean }) {
  const t = useTranslate();
  return (
    <EmptyState
      containerStyle={styles.empty}
      color="info"
      icon={<Icon>info</Icon>}
      title={t('questionPath.scanTypographies.nothingToScan', 'No products to scan')}
      subtitle={
        canAdd
          ? t('questionPath.scanTypographies.scanToAdd', 'Press "Scan" to add products, or "Next" to go on.')
          : t(
              'questionPath.scanTypographies.goOn',
              'The planning has no products here. Press "Next" to go on.',
            )
      }
    />
  );
}

const styles = StyleSheet.create({ heading: { paddingTop: 16 }, empty: { marginTop: 24 } });
