/*
 * Draws a scrolling list of read-only lines, each with an optional icon and a text. Rows are keyed
 * by position, as they have no id of their own. An empty list gives an empty scroll view.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { fittingText } from '../layout/fittingText';
import { useTheme } from '../themes/useTheme';
import { copyElement } from '../utils/copyElement';

export interface SheetRow {
  title?: string;
  /**
   * Gets the theme's secondary icon colour through `copyElement`.
   */
  icon?: ReactNode;
}

/** The details of one thing in a line each, such as vehicle, distance, place and time. */
export function SheetRows({ rows }: { rows: readonly SheetRow[] }) {
  const theme = useTheme();
  const styles = theme.AnimatedBottomSheet;
  return (
    <ScrollView style={ownStyles.list} contentContainerStyle={ownStyles.content}>
      {rows.map(({ title, icon }, position) => (
        <View key={position} style={[styles.listItem, ownStyles.row]}>
          {copyElement(icon, { color: theme.colors.tokens.icon.secondary })}
          <Typography style={[fittingText.inRow, { color: styles.primaryTextColor(theme) }]}>
            {title}
          </Typography>
        </View>
      ))}
    </ScrollView>
  );
}

/**
 * `row` comes after the theme's `listItem`, so `height: 'auto'` wins. Three text lines of 24 need
 * 72 + 2 × 8 = 88, while a single line stays at the minimum of 56.
 */
const ownStyles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 24, paddingVertical: 8 },
  // A long address wraps.
  row: {
    height: 'auto',
    minHeight: 56,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 24,
  },
});
