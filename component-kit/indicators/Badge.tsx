/*
 * Shows a count or a dot in the colour of its kind. The outer component only decides on placement,
 * alone or over a child, and passes all other properties to the bubble, which works out text,
 * colour and whether it can be pressed.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { Fonts } from '../themes/Fonts';
import { useTheme } from '../themes/useTheme';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface BadgeProps extends ElementNames {
  variant?: 'notification' | 'information';
  status?: 'error';
  /** Without content the badge is a dot. */
  badgeContent?: string | number;
  /** The distance of the badge from the corner of its child. */
  position?: { vertical?: number; horizontal?: number };
  /**
   * Belongs to the bubble only; presses on the wrapped child are left to that child.
   */
  onPress?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  /** The button or icon with the badge. */
  children?: ReactNode;
}

/** A number, or a dot without one. Stands alone, or on the button or icon that it wraps. */
export function Badge({ position = {}, children, ...props }: BadgeProps) {
  const { Badge: styles } = useTheme();
  // Without a child there is no corner to measure from, so the position has no effect.
  if (!children) return <Bubble {...props} />;
  return (
    <View style={[ownStyles.wrapped, styles.containerStyle]}>
      {children}
      <View style={[ownStyles.corner, { top: position.vertical ?? 0, start: position.horizontal ?? 0 }]}>
        <Bubble {...props} />
      </View>
    </View>
  );
}

function Bubble({
  variant,
  status,
  badgeContent,
  onPress,
  containerStyle,
  ...names
}: Omit<BadgeProps, 'position' | 'children'>) {
  const theme = useTheme();
  const looks = theme.Badge.badgeStyle(theme);
  // Zero is a count like any other and shows as '0'; only null and undefined are turned into a dot
  // here.
  const text = badgeContent === undefined || badgeContent === null ? '' : String(badgeContent);
  // The error status overrides the variant, and an unknown variant looks like a notification.
  const look =
    status === 'error' ? looks.notification : (looks[variant ?? 'notification'] ?? looks.notification);
  // The container style comes last, so it can override both the shape and the colour.
  const style = [text ? ownStyles.bubble : ownStyles.dot, look, containerStyle];
  const content = text ? (
    <Typography style={[ownStyles.text, { color: theme.colors.tokens.text.contrast }]}>{text}</Typography>
  ) : null;

  if (!onPress) {
    return (
      <View {...elementNames(names)} style={style}>
        {content}
      </View>
    );
  }
  return (
    <Pressable {...controlNames(names, text !== '')} role="button" onPress={onPress} style={style}>
      {content}
    </Pressable>
  );
}

/**
 * The minimum of 20 by 20 with a radius of 10 makes a short count a circle; longer text widens it
 * into a pill. The corner is taken out of the layout, so a badge does not change the size of what
 * it wraps.
 */
const ownStyles = StyleSheet.create({
  wrapped: { alignSelf: 'flex-start' },
  corner: { position: 'absolute' },
  bubble: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 20,
    minHeight: 20,
    paddingHorizontal: 5,
    borderRadius: 10,
  },
  dot: { alignSelf: 'center', width: 10, height: 10, borderRadius: 5 },
  text: { fontFamily: Fonts.noto_semiBold, fontSize: 12, lineHeight: 16, letterSpacing: 0 },
});
