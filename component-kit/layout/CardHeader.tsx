/*
 * Lays out the head of a card: an optional icon, then a column with the title and, below it, a row
 * with the subtitle and its chip. The row exists only for a subtitle.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Chip } from '../basics/Chip';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { fittingText } from './fittingText';
import { TextOrElement } from './TextOrElement';

export interface CardHeaderProps extends ElementNames {
  containerStyle?: StyleProp<ViewStyle>;
  /**
   * Either plain text or an element. It is handed to TextOrElement even when left out, whereas the
   * icon and the subtitle are skipped when empty.
   */
  title?: ReactNode;
  subtitle?: ReactNode;
  leftIcon?: ReactNode;
  /** Shown after the subtitle, and not without one. */
  statusChip?: string;
}

export function CardHeader({
  containerStyle,
  title,
  subtitle,
  leftIcon,
  statusChip,
  ...names
}: CardHeaderProps) {
  const theme = useTheme();
  const styles = theme.CardHeader;
  return (
    <View {...elementNames(names)} style={[styles.containerStyle, containerStyle]}>
      {leftIcon && <View style={styles.iconStyle}>{leftIcon}</View>}
      <View style={ownStyles.texts}>
        <TextOrElement variant="body1Semibold">{title}</TextOrElement>
        {subtitle && (
          <View style={styles.subtitleContainerStyle}>
            <TextOrElement style={[fittingText.inRow, { color: styles.subtitleColor(theme) }]}>
              {subtitle}
            </TextOrElement>
            {statusChip && <Chip label={statusChip} containerStyle={styles.statusChipStyle} />}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * The texts take all the width that the icon leaves.
 */
const ownStyles = StyleSheet.create({ texts: { flex: 1 } });
