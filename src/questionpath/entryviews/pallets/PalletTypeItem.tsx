import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import type { PalletInfo } from 'questionpath';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { serverText } from '@/questionpath/serverText';
import { buttonLook } from '../scanner/scannerParts';
import { getPalletHelperText } from '../typed/fieldTexts';
import { getPalletsTotal, type PalletRecords, usePalletDirections } from './palletRecords';

interface PalletTypeItemProps {
  palletInfo: PalletInfo;
  /** The fields for the amounts. */
  children: ReactNode;
}

/** A type of pallets that are counted by number. */
export function PalletTypeItem({ palletInfo, children }: PalletTypeItemProps) {
  return (
    <View>
      <View style={styles.item}>
        <Typography variant="body1Bold">{serverText(palletInfo.textId)}</Typography>
        {children}
      </View>
      <Divider />
    </View>
  );
}

interface SpecialPalletTypeItemProps {
  palletInfo: PalletInfo;
  records: PalletRecords;
  onShowMore: () => void;
}

/** A type of pallets that have a barcode each. Shows only their totals. */
export function SpecialPalletTypeItem({ palletInfo, records, onShowMore }: SpecialPalletTypeItemProps) {
  const t = useTranslate();
  const { canLoad, canUnload } = usePalletDirections();
  const { loaded, unloaded } = getPalletsTotal(records);
  const name = serverText(palletInfo.textId);
  return (
    <View>
      <View style={styles.item}>
        <View style={styles.line}>
          <Typography variant="body1Bold" style={styles.name}>
            {name}
          </Typography>
          <Button {...buttonLook} variant="text" testID={`viewMore_${name}`} onPress={onShowMore}>
            {t('questionPath.category.pallets.viewMore', 'View More')}
          </Button>
        </View>
        <View style={styles.totals}>
          {canLoad && <Total textId={palletInfo.amountLoadedField.textId} amount={loaded} />}
          {canUnload && <Total textId={palletInfo.amountUnloadedField.textId} amount={unloaded} />}
        </View>
      </View>
      <Divider />
    </View>
  );
}

const Total = ({ textId, amount }: { textId: number; amount: number }) => (
  <Typography style={styles.total}>{`${getPalletHelperText(serverText(textId)) ?? ''} ${amount}`}</Typography>
);

const styles = StyleSheet.create({
  item: { gap: 8, paddingVertical: 16 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1 },
  totals: { flexDirection: 'row', gap: 16 },
  total: { flex: 1 },
});
