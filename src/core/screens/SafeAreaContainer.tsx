import { AboveKeyboard } from 'component-kit/overlay/AboveKeyboard';
import { useTheme } from 'component-kit/themes/useTheme';
import { type ReactNode, useContext } from 'react';
import { type ColorValue, StatusBar, type StatusBarStyle, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

export interface SafeAreaContainerProps {
  /** The paper colour when none is given. */
  statusBarBackground?: ColorValue;
  barStyle?: StatusBarStyle;
  children: ReactNode;
}

/** Lays a page out below the status bar and clear of the keyboard and of the notches and bars of the screen. */
export function SafeAreaContainer({
  statusBarBackground,
  barStyle = 'dark-content',
  children,
}: SafeAreaContainerProps) {
  const { paper } = useTheme().colors.palette.background;
  const insets = useContext(SafeAreaInsetsContext);
  const { top, bottom, left, right } = insets ?? noInsets;
  const barColor = statusBarBackground ?? paper;
  return (
    // Neither platform makes room for the keyboard by itself. The keyboard covers the gesture bar, which then needs no
    // room of its own.
    <AboveKeyboard
      enabled={insets !== noInsets}
      spare={bottom}
      style={[styles.page, { backgroundColor: paper }]}
    >
      <StatusBar animated barStyle={barStyle} />
      <View style={{ height: top, backgroundColor: barColor }} />
      <View style={[styles.page, { paddingBottom: bottom, paddingLeft: left, paddingRight: right }]}>
        {/* A page inside this one needs no insets of its own. */}
        <SafeAreaInsetsContext value={noInsets}>{children}</SafeAreaInsetsContext>
      </View>
    </AboveKeyboard>
  );
}

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 };

const styles = StyleSheet.create({ page: { flex: 1 } });
