/*
 * Draws a check box with an optional title as one pressable row. The state is owned by the caller:
 * a press only calls the handlers, and the box changes when new props arrive. The icon, the box
 * around it and the title are prepared first and then placed in the order that `iconRight` asks
 * for.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';

export interface CheckBoxProps extends ElementNames {
  checked: boolean;
  /**
   * Has an effect only while `checked` is true. Without it the box is drawn empty and reported as
   * unchecked.
   */
  indeterminate?: boolean;
  size?: 'small' | 'medium';
  onPress?: () => void;
  /** Called for a press on the box itself. Without it, the box and the title are one button. */
  onIconPress?: () => void;
  title?: ReactNode;
  /**
   * Wins over `right` when both are set.
   */
  center?: boolean;
  right?: boolean;
  /** Places the box after the title. */
  iconRight?: boolean;
  disabled?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

export function CheckBox({
  checked,
  indeterminate = false,
  size = 'medium',
  onPress,
  onIconPress,
  title,
  center = false,
  right = false,
  iconRight = false,
  disabled = false,
  containerStyle,
  textStyle,
  ...names
}: CheckBoxProps) {
  const theme = useTheme();
  const { sizes, checkedColor, uncheckedColor } = theme.CheckBox;
  const glyph = indeterminate ? 'indeterminate-check-box' : 'check-box';
  const icon = (
    <Icon
      key="box"
      type="filled"
      fontSize={sizes[size] ?? sizes.medium}
      color={checked ? checkedColor(theme) : uncheckedColor(theme)}
    >
      {checked ? glyph : 'check-box-outline-blank'}
    </Icon>
  );
  // With `onIconPress` the box becomes a button of its own inside the row, so `disabled` has to be
  // given to it as well.
  const box = onIconPress ? (
    <Pressable key="box" disabled={disabled} onPress={onIconPress}>
      {icon}
    </Pressable>
  ) : (
    icon
  );
  // Text is set in the typography of the app and takes `textStyle`; another node is only wrapped
  // so that it can shrink, and `textStyle` does not reach it.
  const text =
    typeof title === 'string' ? (
      <Typography key="title" style={[styles.title, textStyle]}>
        {title}
      </Typography>
    ) : (
      title && (
        <View key="title" style={styles.title}>
          {title}
        </View>
      )
    );
  // The space bar is handled apart from `onPress`, so its handler is withheld explicitly while
  // disabled. The box and the title are passed as an array, and their keys let React keep both
  // when `iconRight` swaps them.
  return (
    <Pressable
      {...controlNames(names, Boolean(title))}
      role="checkbox"
      aria-checked={checked && indeterminate ? 'mixed' : checked}
      disabled={disabled}
      onPress={onPress}
      {...pressBySpace(disabled ? undefined : onPress)}
      style={[
        styles.container,
        (center || right) && { justifyContent: center ? 'center' : 'flex-end' },
        containerStyle,
      ]}
    >
      {iconRight ? [text, box] : [box, text]}
    </Pressable>
  );
}

/**
 * An icon of 24 with a padding of 8 on each side comes to 40, so the minimum of 44 is what sets
 * the touch area of a box without a title.
 */
const styles = StyleSheet.create({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    minWidth: 44,
    minHeight: 44,
    padding: 8,
    gap: 8,
  },
  title: { flexShrink: 1 },
});
