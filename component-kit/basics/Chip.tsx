/*
 * Draws a rounded label with an icon or avatar before it and, for the default colour, a delete
 * control after it. The colours are chosen first, then the content is built once and put either
 * into a Pressable or into a plain View, depending on whether the chip itself can be pressed. The
 * delete control is a Pressable of its own inside that content.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import type { Theme } from '../themes/themeRegistry';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { Typography } from './Typography';

interface ChipProps extends ElementNames {
  label?: string;
  /** "default", "info", "success", "warning" or "error". */
  color?: string;
  variant?: 'default' | 'outlined';
  size?: 'medium' | 'small';
  icon?: ReactNode;
  /**
   * Takes the place of `icon` when both are given.
   */
  avatar?: ReactNode;
  onClick?: () => void;
  /**
   * Has an effect only while `color` is "default". With other colours a placeholder stands where
   * the control would be.
   */
  onDelete?: () => void;
  /**
   * Replaces the "cancel" glyph. Without `onDelete` it is still drawn, but as a disabled Pressable
   * with no button role.
   */
  deleteIcon?: ReactNode;
  disabled?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}

export function Chip({
  label,
  color = 'default',
  variant = 'default',
  size = 'medium',
  icon,
  avatar,
  onClick,
  onDelete,
  deleteIcon,
  disabled = false,
  containerStyle,
  ...names
}: ChipProps) {
  const theme = useTheme();
  const { Chip: styles, colors } = theme;
  const { chipColor, textColor } = chipColors(theme, color, variant, disabled);
  const { height } = styles.sizes[size];
  const deleteColor = disabled ? colors.tokens.icon.disabled : colors.tokens.icon.secondary;
  // A disabled chip counts as not pressable even with `onClick`, so it is drawn as a View without
  // a role or a touch area.
  const isPressable = onClick !== undefined && !disabled;

  // The View before the label is there even without icon or avatar. An icon is copied with the
  // text colour and the name of the size as `fontSize`, while an avatar gets a number from the
  // theme.
  const body = (
    <>
      <View style={styles.leftIcon[size]}>
        {avatar
          ? copyElement(avatar, { size: styles.avatarSizes[size] })
          : copyElement(icon, { color: textColor, fontSize: size })}
      </View>
      <Typography
        variant={size === 'small' ? 'body2' : 'body1'}
        style={[ownStyles.label, styles.chipText(textColor)]}
      >
        {label}
      </Typography>
      {color === 'default' && (onDelete || deleteIcon) ? (
        <Pressable
          testID="chipDelete"
          accessibilityLabel="chipDelete"
          role={onDelete && 'button'}
          disabled={!onDelete || disabled}
          onPress={onDelete}
          hitSlop={touchMargin({ width: 24, height })}
          android_ripple={styles.androidRipple(theme)}
          style={styles.onDeleteComponent}
        >
          {onDelete && <TouchArea />}
          {deleteIcon ? (
            copyElement(deleteIcon, { color: deleteColor, fontSize: size })
          ) : (
            <Icon type="filled" color={deleteColor} fontSize={size}>
              cancel
            </Icon>
          )}
        </Pressable>
      ) : (
        <View style={styles.onDeletePlaceHolder} />
      )}
    </>
  );

  // Shared by the Pressable and the plain View, so a chip keeps its look when it becomes pressable
  // or stops being so.
  const bodyStyle = [
    styles.onClickComponent,
    { minHeight: height, borderRadius: styles.container.borderRadius },
    styles.onClickComponentBgColor(chipColor),
  ];
  // The names go on one element only: the Pressable if there is one, else the outer View. On both,
  // a search by testID would find two. `unclipped` follows the theme's container style so that its
  // visible overflow wins, and `containerStyle` can still override it.
  return (
    <View
      {...(isPressable ? {} : elementNames(names))}
      style={[
        styles.container,
        { flexShrink: 1, maxWidth: '100%' },
        variant === 'outlined' && styles.containerOutlined(theme, disabled),
        (isPressable || onDelete) && ownStyles.unclipped,
        containerStyle,
      ]}
    >
      {isPressable ? (
        <Pressable
          {...elementNames(names)}
          role="button"
          onPress={onClick}
          hitSlop={touchMargin({ height })}
          android_ripple={styles.androidRipple(theme)}
          style={bodyStyle}
        >
          <TouchArea />
          {body}
        </Pressable>
      ) : (
        <View style={bodyStyle}>{body}</View>
      )}
    </View>
  );
}

/**
 * The first match decides: disabled, then outlined, then the colour name. An outlined "error" chip
 * thus never reads the entry for "error".
 */
function chipColors(theme: Theme, color: string, variant: string, disabled: boolean) {
  const { tokens } = theme.colors;
  if (disabled) return { chipColor: tokens.surface.state.disabled, textColor: tokens.text.disabled };
  if (variant === 'outlined') return { chipColor: tokens.surface.default, textColor: tokens.text.primary };
  const { colors } = theme.Chip;
  // The entries are functions of the theme, called at the end. The check for an own key keeps an
  // inherited name such as "toString" from being called in their place.
  return (Object.hasOwn(colors, color) ? colors[color as keyof typeof colors] : colors.default)(theme);
}

const ownStyles = StyleSheet.create({
  // A long label wraps, with a margin above and below.
  label: { flexShrink: 1, marginVertical: 4 },
  // The touch area reaches beyond the chip.
  unclipped: { overflow: 'visible' },
});
