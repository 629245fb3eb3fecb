import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Switch } from 'component-kit/inputs/Switch';
import { ListItemChevron } from 'component-kit/lists/ListItemChevron';
import { useTheme } from 'component-kit/themes/useTheme';
import { createContext, type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { componentSizesMaxDimension } from '@/core/constants/appConstants';
import { useIsTablet } from '@/core/store/selectors';

/** Whether the cards of places show their comments. */
export const InfoPreviewContext = createContext(false);

export function InfoPreviewSwitch({
  value,
  onChange,
}: {
  value: boolean;
  onChange: (value: boolean) => void;
}) {
  const label = useTranslate()('planningPage.switchMessage', 'Info preview');
  return (
    <View style={styles.switchRow}>
      <Typography variant="body2">{label}</Typography>
      <Switch testID="infoPreview" accessibilityLabel={label} value={value} onValueChange={onChange} />
    </View>
  );
}

/** Two columns if the list on a tablet is wide enough. `onLayout` has to be set on the list. */
export function usePlaceColumns() {
  const isTablet = useIsTablet();
  const screen = useWindowDimensions();
  const [width = screen.width, setWidth] = useState<number>();
  return {
    columns: isTablet && width >= componentSizesMaxDimension.smallPhone ? 2 : 1,
    // A covered page has no width.
    onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) => layout.width > 0 && setWidth(layout.width),
  };
}

export const inRows = <Item,>(items: readonly Item[], columns: number): Item[][] =>
  Array.from({ length: Math.ceil(items.length / columns) }, (_, row) =>
    items.slice(row * columns, (row + 1) * columns),
  );

/** One or two cells below a line. */
export function GridRow({
  columns,
  children: [first, second],
}: {
  columns: number;
  children: readonly ReactNode[];
}) {
  const { divider } = useTheme().colors.palette;
  if (columns === 1) {
    return (
      <>
        <Divider />
        {first}
      </>
    );
  }
  return (
    <View style={[styles.row, { borderColor: divider }]}>
      <View style={[styles.cell, styles.firstCell, { borderColor: divider }]}>{first}</View>
      <View style={styles.cell}>{second}</View>
    </View>
  );
}

interface ListRowProps {
  /** Shown before the texts. */
  mark?: ReactNode;
  /** A row with `onPress` shows an arrow. */
  onPress?: () => void;
  testID?: string;
  children: ReactNode;
}

export function ListRow({ mark, onPress, testID, children }: ListRowProps) {
  const { hover } = useTheme().colors.tokens.surface.state;
  const content = (
    <>
      {mark}
      <View style={styles.texts}>{children}</View>
    </>
  );
  if (!onPress) {
    return (
      <View testID={testID} style={styles.listRow}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      testID={testID}
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.listRow, pressed && { backgroundColor: hover }]}
    >
      {content}
      <ListItemChevron style={styles.chevron} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  switchRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
  },
  // Two neighbouring rows share the line between them.
  row: { flexDirection: 'row', borderTopWidth: 2, borderBottomWidth: 2, marginBottom: -2 },
  listRow: { flexDirection: 'row', gap: 12, minHeight: 48, paddingHorizontal: 16, paddingVertical: 12 },
  // Aligned to the start of the line, even if the office writes in another direction than the driver reads.
  texts: { flex: 1, minWidth: 0, gap: 2, alignItems: 'flex-start' },
  chevron: { marginEnd: 0 },
  cell: { flex: 1 },
  firstCell: { borderEndWidth: 2 },
});
