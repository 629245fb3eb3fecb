import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PalletAmounts } from './palletRecords';
import { usePalletDirections } from './palletRecords';

interface PalletTotalsProps extends PalletAmounts {
  title?: string;
  /** A button beside the totals. */
  children?: ReactNode;
}

export function PalletTotals({ title, loaded, unloaded, children }: PalletTotalsProps) {
  const t = useTranslate();
  const { canLoad, canUnload } = usePalletDirections();
  return (
    <View style={styles.header}>
      {title ? <Typography variant="h6">{title}</Typography> : null}
      <View style={styles.line}>
        {canLoad && (
          <View>
            <Typography variant="body2">{t('questionPath.category.pallets.loaded', 'Loaded')}</Typography>
            <Typography variant="h6" testID="totalLoaded">{`${loaded}`}</Typography>
          </View>
        )}
        {canUnload && (
          <View>
            <Typography variant="body2">{t('questionPath.category.pallets.unloaded', 'Unloaded')}</Typography>
            <Typography variant="h6" testID="totalUnloaded">{`${unloaded}`}</Typography>
          </View>
        )}
        <View style={styles.button}>{children}</View>
      </View>
      <Divider variant="dashed" />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 8, paddingTop: 8 },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 32,
    rowGap: 8,
    minHeight: 56,
  },
  // At the end of the line, also when the button has a line to itself.
  button: { marginStart: 'auto' },
});
