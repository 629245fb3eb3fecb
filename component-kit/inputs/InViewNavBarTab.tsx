/*
 * Draws one tab: its title, a warning mark and a line at the lower edge when it is selected. It
 * holds no state, but compares its own `tabId` with the `selectedTab` of the bar and hands `tabId`
 * back on a press, so one handler serves the whole row.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icons } from '../icons/Icons';
import { KitGlyph } from '../icons/KitGlyph';
import { Colors } from '../indicators/Colors';
import { Fonts } from '../themes/Fonts';
import type { ColorMode } from '../timers/TimerProps';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';

/** The marks that a tab can have. */
export const alertStyles = { hidden: 'default', warning: 'warning', alarm: 'alarm' } as const;

/**
 * The values, not the keys: a tab without a visible mark has the style 'default', not 'hidden'.
 */
export type AlertStyle = (typeof alertStyles)[keyof typeof alertStyles];

interface InViewNavBarTabProps {
  selectedTab: number;
  tabId: number;
  colorMode: ColorMode;
  title?: string;
  alertStyle?: AlertStyle;
  onPress: (tabId: number) => void;
}

// The same colours in both colour modes.
const markColors: Record<AlertStyle, string> = {
  [alertStyles.hidden]: 'transparent',
  [alertStyles.warning]: Colors.lightMode.tabAlertWarning,
  [alertStyles.alarm]: Colors.lightMode.tabAlertFatal,
};

export function InViewNavBarTab({
  selectedTab,
  tabId,
  colorMode,
  title,
  alertStyle = alertStyles.hidden,
  onPress,
}: InViewNavBarTabProps) {
  const colors = Colors[colorMode];
  // Decides the title colour, the line and what screen readers hear, so the three cannot differ.
  const isSelected = tabId === selectedTab;
  return (
    <Pressable
      testID={`inViewNavBarTab${tabId}`}
      accessibilityLabel={title}
      role="tab"
      aria-selected={isSelected}
      onPress={() => onPress(tabId)}
      hitSlop={touchMargin({ height: 40 })}
      style={styles.tab}
    >
      <TouchArea />
      <Text
        numberOfLines={1}
        style={[styles.title, { color: isSelected ? colors.tabTextSelected : colors.tab_text }]}
      >
        {title}
      </Text>
      <KitGlyph letter={Icons.warning_rounded} size={16} color={markColors[alertStyle]} style={styles.mark} />
      <View style={styles.lineRow}>
        <View style={[styles.line, isSelected && styles.selectedLine]} />
      </View>
    </Pressable>
  );
}

/**
 * The mark is drawn even when it is transparent, so a title does not move when an alert appears.
 * Its 16 points and the margin of 4 equal the 20 before the title, which keeps the title in the
 * middle. Change these numbers together.
 */
const styles = StyleSheet.create({
  tab: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  title: { flexShrink: 1, marginStart: 20, fontFamily: Fonts.noto_semiBold, fontSize: 18 },
  mark: { marginStart: 4 },
  lineRow: { position: 'absolute', bottom: 0, left: 0, right: 0, alignItems: 'center' },
  line: { width: 40, height: 4 },
  selectedLine: { backgroundColor: '#0095B2' },
});
