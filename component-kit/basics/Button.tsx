/*
 * Draws a press target with a label and optional icons on both sides, or a spinner in their place
 * while loading. The names of variant and size are looked up in the theme's tables through
 * `entry`, and a missing size falls back to medium. Styles are stacked from general to specific,
 * with the caller's last, so the order in each array decides which colour wins. The finished label
 * style also gives the spinner its colour.
 */
import { Children, type ReactNode } from 'react';
import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import type { ButtonProps } from '../types/ButtonProps';
import { elementNames } from '../utils/elementNames';
import { Typography } from './Typography';

type Variant = 'contained' | 'containedDestructive' | 'outlined' | 'text' | 'textDestructive';

/** The entry of a theme table with this name, which may come from outside and not exist. */
function entry<Value>(table: Readonly<Record<string, Value>>, name: string): Value | undefined {
  // The check for an own key keeps names such as "toString" from finding what each object
  // inherits. They give undefined, like any unknown name.
  return Object.hasOwn(table, name) ? table[name] : undefined;
}

export function Button({
  variant = 'contained',
  size = 'medium',
  title,
  startIcon,
  endIcon,
  onPress,
  disabled = false,
  loading = false,
  width,
  containerStyle,
  style,
  titleStyle,
  children,
  ...names
}: ButtonProps) {
  const theme = useTheme();
  const { Button: styles, colors } = theme;
  const ripples: Record<Variant, string> = styles.rippleColor(theme);
  // An unknown variant is drawn as a label alone.
  const ripple = entry(ripples, variant) ?? ripples.text;
  // Only a null or undefined `title` lets the children through. An empty string still counts as
  // the label.
  const label = title ?? children;
  const height = entry(styles.sizes.button, size) ?? styles.sizes.button.medium;
  const fontSize = entry(styles.sizes.title, size) ?? styles.sizes.title.medium;
  // Later entries win: the variant replaces the base colour, the disabled grey replaces the
  // variant's, and `titleStyle` replaces them all. The line height is 10/7 of the font size, so 14
  // gives 20.
  const labelStyle: StyleProp<TextStyle> = [
    { color: colors.tokens.primaryAction.default, fontSize, lineHeight: (fontSize * 10) / 7 },
    ownStyles.label,
    entry(styles.titleStyle(theme), variant),
    disabled && styles.disabledTitleStyle(theme),
    titleStyle,
  ];

  // While loading, a label that is a string is spread after the names as `accessibilityLabel`,
  // because its text is no longer drawn. In the style of the Pressable, the disabled entry follows
  // the pressed colour and so covers it. A height of 36 gives a radius of 27, more than half of
  // one line's height, which makes the ends round.
  return (
    <View
      style={[
        ownStyles.container,
        { minHeight: height },
        styles.containerStyle,
        width === 'auto' && ownStyles.asWideAsContent,
        containerStyle,
      ]}
    >
      <Pressable
        {...elementNames(names)}
        {...(loading && typeof label === 'string' && { accessibilityLabel: label })}
        role="button"
        aria-busy={loading}
        disabled={disabled}
        onPress={onPress}
        hitSlop={touchMargin({ height })}
        style={({ pressed }) => [
          ownStyles.body,
          styles.buttonStyle,
          // The ends are round for one line. For several lines the corners leave them space.
          { minHeight: height, borderRadius: height * 0.75 },
          entry(styles.variantStyle(theme), variant),
          pressed && { backgroundColor: ripple },
          disabled && entry(styles.disabledButtonStyle(theme), variant),
          style,
        ]}
      >
        <TouchArea />
        {loading ? (
          <ActivityIndicator aria-hidden size="small" color={StyleSheet.flatten(labelStyle)?.color} />
        ) : (
          <>
            {startIcon && <View style={styles.leftIconStyle}>{startIcon}</View>}
            <Label style={labelStyle}>{label}</Label>
            {endIcon && <View style={styles.rightIconStyle}>{endIcon}</View>}
          </>
        )}
      </Pressable>
    </View>
  );
}

function Label({ style, children }: { style: StyleProp<TextStyle>; children: ReactNode }) {
  // `toArray` drops null, undefined and booleans, so only elements remain as objects. One element
  // among the text is enough to return the children as they are, without the label style.
  const isText = Children.toArray(children).every((child) => typeof child !== 'object');
  if (!isText) return children;
  return (
    <Typography variant="button" style={style}>
      {children}
    </Typography>
  );
}

const ownStyles = StyleSheet.create({
  // The button shrinks beside others in a row, and its label wraps.
  container: { flexShrink: 1 },
  asWideAsContent: { alignItems: 'flex-start' },
  body: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', maxWidth: '100%' },
  label: { flexShrink: 1, minWidth: 0, marginVertical: 4, textAlign: 'center' },
});
