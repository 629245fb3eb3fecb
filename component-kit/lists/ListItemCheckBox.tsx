/*
 * Draws a check box with an optional title inside one `Pressable`, so a press on the title counts
 * too. The state is held by the caller: `checked` and `indeterminate` choose the glyph, the colour
 * and the announced value, and a press only calls `onPress`. Without that handler the box is inert
 * and leaves the press to the row around it.
 */
import type { ReactNode } from 'react';
import { type ColorValue, Pressable, type PressableProps, StyleSheet } from 'react-native';
import { Icon } from '../icons/Icon';
import { fittingText } from '../layout/fittingText';
import { TextOrElement } from '../layout/TextOrElement';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';

/**
 * `onPress` is omitted and declared again without an event, since the space key calls it as well
 * as a touch.
 */
export interface ListItemCheckBoxProps
  extends ElementNames,
    Omit<PressableProps, 'children' | 'onPress' | 'disabled' | keyof ElementNames> {
  checked: boolean;
  /**
   * Matters only while `checked` is true: both true announce "mixed", but with `checked` false the
   * box is plainly unchecked.
   */
  indeterminate?: boolean;
  size?: 'small' | 'medium';
  onPress?: () => void;
  disabled?: boolean;
  title?: ReactNode;
  /** Have no effect: the colours are those of the theme. */
  checkedColor?: ColorValue;
  uncheckedColor?: ColorValue;
}

const sizes = { small: 24, medium: 32 };

/** The check box of a row. Without `onPress` the row handles the press. */
export function ListItemCheckBox({
  checked,
  indeterminate = false,
  size = 'small',
  onPress,
  disabled = false,
  title,
  checkedColor: _checkedColor,
  uncheckedColor: _uncheckedColor,
  testID = 'listItemCheckBox',
  accessibilityLabel,
  style,
  ...pressableProps
}: ListItemCheckBoxProps) {
  const theme = useTheme();
  const { checkedColor, uncheckedColor } = theme.ListItemCheckBox;
  // A size outside the table, possible from untyped callers, falls back to 24.
  const side = sizes[size] ?? sizes.small;
  const target = { width: side, height: side };
  // `pressableProps` come first, so they cannot replace the role, state or disabled flag set after
  // them. Without a handler the box is disabled and has `tabIndex` -1, which keeps it out of the
  // tab order. The space key is handled apart from `Pressable`, so it has to be switched off
  // separately when disabled.
  return (
    <Pressable
      {...pressableProps}
      {...controlNames({ testID, accessibilityLabel }, Boolean(title))}
      role="checkbox"
      aria-checked={checked && indeterminate ? 'mixed' : checked}
      tabIndex={onPress && !disabled ? 0 : -1}
      disabled={disabled || !onPress}
      onPress={onPress}
      {...pressBySpace(disabled ? undefined : onPress)}
      hitSlop={touchMargin(target)}
      style={(state) => [
        styles.box,
        !title && styles.boxAlone,
        typeof style === 'function' ? style(state) : style,
      ]}
    >
      {onPress && <TouchArea />}
      {checked ? (
        <Icon type="filled" fontSize={side} color={checkedColor(theme)}>
          {indeterminate ? 'indeterminate-check-box' : 'check-box'}
        </Icon>
      ) : (
        <Icon type="filled" fontSize={side} color={uncheckedColor(theme)}>
          check-box-outline-blank
        </Icon>
      )}
      <TextOrElement style={fittingText.inRow}>{title}</TextOrElement>
    </Pressable>
  );
}

/**
 * With a title the box may shrink so that the text fits the row; alone it must keep the full width
 * of its glyph.
 */
const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, gap: 8 },
  boxAlone: { flexShrink: 0 },
});
