/*
 * Wraps its children in a themed box, which becomes a button only when `onPress` is given. Both
 * forms share `cardStyle`, so a card looks the same until it is pressed.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface CardProps extends ElementNames {
  variant?: 'default' | 'outlined' | 'elevated';
  /** Makes the card a button. */
  onPress?: () => void;
  disableRipple?: boolean;
  fullWidth?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Card({
  variant = 'default',
  onPress,
  disableRipple = false,
  fullWidth = false,
  containerStyle,
  style,
  children,
  ...names
}: CardProps) {
  const theme = useTheme();
  const looks = theme.Card.containerStyle(theme);
  // Later entries win, so the caller's styles override the theme. A variant the theme does not
  // have gets the default look.
  const cardStyle = [looks[variant] ?? looks.default, fullWidth && styles.fullWidth, containerStyle, style];
  if (!onPress) {
    return (
      <View {...elementNames(names)} style={cardStyle}>
        {children}
      </View>
    );
  }
  // One colour for both the Android ripple and the pressed background. `disableRipple` turns off
  // both.
  const { hover } = theme.colors.tokens.surface.state;
  return (
    <Pressable
      {...elementNames(names)}
      role="button"
      onPress={onPress}
      android_ripple={disableRipple ? undefined : { color: hover }}
      style={({ pressed }) => [cardStyle, pressed && !disableRipple && { backgroundColor: hover }]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({ fullWidth: { width: '100%' } });
