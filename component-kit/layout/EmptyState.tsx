/*
 * Renders a column of optional parts: an icon in a coloured circle, a title, a subtitle and a row
 * of up to two buttons. A part whose property is missing or an empty string is left out. Looks
 * come from the `EmptyState` section of the theme, and the remaining properties pass through
 * `elementNames` to the outer view.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { TextOrElement } from './TextOrElement';

export interface EmptyStateProps extends ElementNames {
  /**
   * Drawn only together with a `color` other than "default". It is copied with a font size of 56
   * and the theme's colour for `color`. The title's top margin depends on this property alone,
   * even when no icon is drawn.
   */
  icon?: ReactNode;
  title?: string;
  /**
   * A string or number gets the "body2" look and the theme's style. An element is rendered as it
   * is, so neither that style nor the margin below the title reaches it.
   */
  subtitle?: ReactNode;
  /** With "default" no icon is drawn. */
  color?: 'default' | 'error' | 'warning' | 'success' | 'info';
  /**
   * The label decides whether the button exists: `onAction` without it has no effect.
   */
  action?: string;
  onAction?: () => void;
  /**
   * Stands before the main button, outlined. Like `action`, it needs its label to appear.
   */
  altAction?: string;
  onAltAction?: () => void;
  /**
   * Applied after the theme's container style, so it wins where both set the same property.
   */
  containerStyle?: StyleProp<ViewStyle>;
}

/** Shown in place of an empty list or search result. */
export function EmptyState({
  icon,
  title,
  subtitle,
  color = 'default',
  action,
  onAction,
  altAction,
  onAltAction,
  containerStyle,
  ...names
}: EmptyStateProps) {
  const theme = useTheme();
  const styles = theme.EmptyState;
  return (
    <View {...elementNames(names)} style={[styles.containerStyle, containerStyle]}>
      {icon && color !== 'default' && (
        <View style={[styles.iconStyle, styles.colors(theme, color)]}>
          {copyElement(icon, { fontSize: 56, color: styles.iconColor(theme, color) })}
        </View>
      )}
      {title && (
        <Typography
          variant="body1"
          style={[styles.titleStyle(theme), icon ? styles.titleMarginStyle : undefined]}
        >
          {title}
        </Typography>
      )}
      {subtitle && (
        <TextOrElement
          variant="body2"
          style={[styles.subtitleStyle(theme), title ? styles.subtitleMarginStyle : undefined]}
        >
          {subtitle}
        </TextOrElement>
      )}
      {(action || altAction) && (
        <View style={[styles.actionButtonContainerStyle, ownStyles.wrapping]}>
          {altAction && (
            <Button
              variant="outlined"
              containerStyle={styles.altActionStyle}
              titleStyle={styles.altActionTitleStyle(theme)}
              onPress={onAltAction}
            >
              {altAction}
            </Button>
          )}
          {action && <Button onPress={onAction}>{action}</Button>}
        </View>
      )}
    </View>
  );
}

/**
 * Lets two long labels break onto separate rows, 8 apart, instead of overflowing a narrow screen.
 */
const ownStyles = StyleSheet.create({
  wrapping: { flexWrap: 'wrap', justifyContent: 'center', rowGap: 8 },
});
