import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { BottomSheet } from 'component-kit/sheets/BottomSheet';
import { useTheme } from 'component-kit/themes/useTheme';
import { FieldType, type PalletInfo } from 'questionpath';
import { type ReactNode, useMemo, useState } from 'react';
import { FlatList, type FlatListProps, StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { AppDispatch } from '@/core/store/storeTypes';
import { QPStickyHeader } from '@/questionpath/screens/bars/QPStickyHeader';
import { buttonLook } from '../scanner/scannerParts';
import { AmountFields } from './AmountFields';
import { PalletTotals } from './PalletTotals';
import { palletActions } from './palletActions';
import { getPalletsTotal, groupPallets, type PalletRecords } from './palletRecords';

interface SpecialPalletsProps {
  palletInfo: PalletInfo;
  records: PalletRecords;
  /** The barcode that has just been added. */
  latestBarcode?: string;
  onError: (field: string, isWrong: boolean) => void;
  onAdd: () => void;
  onScan: () => void;
  onType: () => void;
}

/** The pallets of one type, each with its own barcode, the newest first. */
export function SpecialPallets({
  palletInfo,
  records,
  latestBarcode,
  onError,
  onAdd,
  onScan,
  onType,
}: SpecialPalletsProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const pallets = useMemo(() => groupPallets(records), [records]);
  const choose = (action: () => void) => () => {
    setIsMenuOpen(false);
    action();
  };
  return (
    <>
      <QPStickyHeader<FlatListProps<PalletRecords>>
        ListComponent={FlatList}
        palletScreen="SPECIAL"
        header={
          <PalletTotals {...getPalletsTotal(records)}>
            <Button
              {...buttonLook}
              variant="outlined"
              testID="addPallet"
              startIcon={<Icon type="icomoon">add-scan-document</Icon>}
              onPress={() => {
                onAdd();
                setIsMenuOpen(true);
              }}
            >
              {t('planningPage.workflow.barcode.add', 'Add')}
            </Button>
          </PalletTotals>
        }
        data={pallets}
        keyExtractor={([record]) => record?.groupKey ?? ''}
        renderItem={({ item }) => {
          const barcode = item.find(({ fieldType }) => fieldType === FieldType.Description)?.entryData ?? '';
          return (
            <SpecialPalletItem barcode={barcode} isHighlighted={barcode === latestBarcode}>
              <AmountFields
                palletInfo={palletInfo}
                records={item}
                onChange={(amounts) =>
                  dispatch(palletActions.countSpecialPallet(palletInfo, barcode, amounts))
                }
                onError={onError}
                testID={`pallet_${barcode}`}
              />
            </SpecialPalletItem>
          );
        }}
        ListEmptyComponent={
          <EmptyState
            containerStyle={styles.empty}
            color="info"
            icon={<Icon>info</Icon>}
            title={t('questionPath.category.pallets.noBarcodes', 'No Barcode(s)')}
            subtitle={t('questionPath.category.pallets.useAdd', 'Please use "Add" button for adding items')}
          />
        }
      />
      <BottomSheet
        rounded
        open={isMenuOpen}
        onClose={() => setIsMenuOpen(false)}
        menuItemList={[
          {
            title: t('planningPage.workflow.barcode.scanItem', 'Scan item'),
            icon: <Icon type="icomoon">scan-document</Icon>,
            onPress: choose(onScan),
          },
          {
            title: t('planningPage.workflow.barcode.addItemManually', 'Add item manually'),
            icon: <Icon type="icomoon">add-scan-document</Icon>,
            onPress: choose(onType),
          },
        ]}
      />
    </>
  );
}

interface SpecialPalletItemProps {
  barcode: string;
  isHighlighted: boolean;
  children: ReactNode;
}

function SpecialPalletItem({ barcode, isHighlighted, children }: SpecialPalletItemProps) {
  const { active, inactive } = useTheme().colors.tokens.interactive;
  return (
    <View style={{ backgroundColor: isHighlighted ? active.hover : inactive.default }}>
      <View style={styles.item}>
        <Typography variant="body1Bold">{barcode}</Typography>
        {children}
      </View>
      <Divider />
    </View>
  );
}

const styles = StyleSheet.create({ item: { gap: 8, paddingVertical: 16 }, empty: { marginTop: 24 } });
