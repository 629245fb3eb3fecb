/*
 * Renders one pressable row with an optional divider below it. A press hands the caller the row's
 * `value` wrapped as `{ target: { value } }`, so one handler can serve several rows. The outer
 * view has a fixed test id, while the caller's `testID` and `accessibilityLabel` go to the
 * pressable part.
 */
import type { ReactNode } from 'react';
import { type ColorValue, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Divider } from '../basics/Divider';
import { useTheme } from '../themes/useTheme';
import type { OptionPressEvent } from '../types/OptionPressEvent';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface MenuItemProps<Value = unknown> extends ElementNames {
  /**
   * Passed on unchanged, so 0, false and an empty string arrive as they are, and undefined if it
   * was not set.
   */
  value?: Value;
  onPress?: (event: OptionPressEvent<Value>) => void;
  onPressOut?: (event: OptionPressEvent<Value>) => void;
  disabled?: boolean;
  divider?: boolean;
  /**
   * Styles the outer view, which also holds the divider.
   */
  containerStyle?: StyleProp<ViewStyle>;
  /**
   * Styles only the pressable part. It comes last in the list, so it also overrides the theme's
   * style for the pressed state.
   */
  pressableStyle?: StyleProp<ViewStyle>;
  /**
   * Replaces the theme's ripple as a whole: fields left out here are not filled in from the theme.
   */
  android_ripple?: { color?: ColorValue; borderless?: boolean; radius?: number };
  children?: ReactNode;
}

export function MenuItem<Value = unknown>({
  value,
  onPress,
  onPressOut,
  disabled,
  divider,
  containerStyle,
  pressableStyle,
  android_ripple,
  testID = 'menuItemButton',
  accessibilityLabel,
  children,
}: MenuItemProps<Value>) {
  const theme = useTheme();
  const styles = theme.MenuItem;
  // `value` can be undefined.
  const event = { target: { value: value as Value } };

  return (
    <View testID="menuItem" style={[styles.containerStyle, containerStyle]}>
      <Pressable
        {...elementNames({ testID, accessibilityLabel })}
        role="button"
        disabled={disabled}
        onPress={onPress && (() => onPress(event))}
        onPressOut={onPressOut && (() => onPressOut(event))}
        android_ripple={android_ripple ?? styles.pressableAndroidRipple(theme)}
        style={({ pressed }) => [ownStyles.row, styles.pressable(theme, pressed), pressableStyle]}
      >
        {children}
      </Pressable>
      {divider && <Divider style={styles.dividerStyle(theme)} />}
    </View>
  );
}

/**
 * Keeps the row at least 44 high for a finger, even with little or no content.
 */
const ownStyles = StyleSheet.create({ row: { minHeight: 44 } });
