import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import type { PalletInfo, SetPalletEntry } from 'questionpath';
import { FlatList, type FlatListProps, StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { QPStickyHeader } from '@/questionpath/screens/bars/QPStickyHeader';
import { serverText } from '@/questionpath/serverText';
import { buttonLook } from '../scanner/scannerParts';
import { AmountFields } from './AmountFields';
import { PalletTotals } from './PalletTotals';
import { PalletTypeItem, SpecialPalletTypeItem } from './PalletTypeItem';
import { palletActions } from './palletActions';
import { matchFeedbacks, type PalletAmounts, type PalletRecords } from './palletRecords';

export interface PalletTypesProps {
  question: SetPalletEntry;
  types: readonly PalletInfo[];
  records: PalletRecords;
  totals: PalletAmounts;
  onError: (field: string, isWrong: boolean) => void;
  onShowMore: (palletInfo: PalletInfo) => void;
  onSearch: () => void;
}

/** All types of pallets, each with its amounts. */
export function PalletTypes({
  question,
  types,
  records,
  totals,
  onError,
  onShowMore,
  onSearch,
}: PalletTypesProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const search = useSelector(({ config }: RootState) => config.planning.pallet.search);
  const found = useSelector(({ setScan }: RootState) => setScan.SearchPallet);
  const canSearch = search === 'Load' || search === 'Unload';
  const storages = { loaded: question.displayFromStorageLoad, unloaded: question.displayFromStorageUnload };

  const renderType = (palletInfo: PalletInfo, position: number) => {
    const own = matchFeedbacks(records, palletInfo.parent.formId, palletInfo);
    if (palletInfo.isSpecialPalletType) {
      return (
        <SpecialPalletTypeItem
          palletInfo={palletInfo}
          records={own}
          onShowMore={() => onShowMore(palletInfo)}
        />
      );
    }
    return (
      <PalletTypeItem palletInfo={palletInfo}>
        <AmountFields
          palletInfo={palletInfo}
          records={own}
          storages={storages}
          onChange={(amounts) => dispatch(palletActions.countPallets(palletInfo, amounts))}
          onError={onError}
          found={
            canSearch
              ? {
                  direction: search === 'Load' ? 'loaded' : 'unloaded',
                  hasFocus: found?.index === position,
                  name: serverText(palletInfo.textId),
                }
              : undefined
          }
          testID={`pallets_${palletInfo.index}`}
        />
      </PalletTypeItem>
    );
  };
  return (
    <QPStickyHeader<FlatListProps<PalletInfo>>
      ListComponent={FlatList}
      palletScreen="PALLET"
      scrollToIndex={found?.index}
      header={
        <PalletTotals title={serverText(question.textId)} {...totals}>
          {canSearch && (
            <Button
              {...buttonLook}
              variant="outlined"
              testID="searchPallet"
              startIcon={<Icon type="icomoon">scan-document</Icon>}
              onPress={onSearch}
            >
              {t('messagingPage.Search', 'Search')}
            </Button>
          )}
        </PalletTotals>
      }
      data={types}
      keyExtractor={({ index }) => String(index)}
      renderItem={({ item, index }) => renderType(item, index)}
      ListEmptyComponent={
        <EmptyState
          containerStyle={styles.empty}
          color="info"
          icon={<Icon>info</Icon>}
          title={t('questionPath.category.pallets.none', 'No pallets to count')}
          subtitle={t('questionPath.category.pallets.goOn', 'Press "Next" to go on.')}
        />
      }
    />
  );
}

const styles = StyleSheet.create({ empty: { marginTop: 24 } });
