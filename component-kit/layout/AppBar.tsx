/*
 * Lays out a bar with up to three parts, whose colours come from the header section of the theme.
 * With `placement` "center" both sides are rendered even when empty; otherwise an empty side is
 * left out and the middle part fills the remaining width. Any `children` replace all three parts.
 */
import { StyleSheet, View } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { AppBarProps } from '../types/AppBarProps';
import { elementNames } from '../utils/elementNames';

export function AppBar({
  placement = 'left',
  leftComponent,
  centerComponent,
  rightComponent,
  type = 'default',
  color = type,
  backgroundColor,
  containerStyle,
  children,
  ...names
}: AppBarProps) {
  const theme = useTheme();
  const { colors, containerStyle: barStyle } = theme.Header;
  // `color` falls back to `type`, and a name the theme does not have falls back to its default
  // entry. A `backgroundColor` from the caller beats them all.
  const background = colors[color as keyof typeof colors] ?? colors.default;
  const isCentered = placement === 'center';

  return (
    <View
      {...elementNames(names)}
      style={[
        barStyle,
        styles.bar,
        { backgroundColor: backgroundColor ?? background(theme).background },
        containerStyle,
      ]}
    >
      {children ?? (
        <>
          {(isCentered || leftComponent) && <View style={isCentered && styles.side}>{leftComponent}</View>}
          <View style={isCentered ? styles.middle : styles.following}>{centerComponent}</View>
          {(isCentered || rightComponent) && (
            <View style={isCentered && [styles.side, styles.end]}>{rightComponent}</View>
          )}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Grows only for a title of more than two lines.
  bar: { height: 'auto', minHeight: 56, flexDirection: 'row', paddingHorizontal: 8, gap: 8 },
  // Equally wide sides keep the title centred.
  side: { flex: 1, minWidth: 44, alignItems: 'flex-start' },
  end: { alignItems: 'flex-end' },
  middle: { flexShrink: 1 },
  following: { flex: 1, alignItems: 'stretch', justifyContent: 'center' },
});
