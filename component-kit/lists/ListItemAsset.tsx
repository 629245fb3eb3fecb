/*
 * Draws a row with an optional icon and, beside it, up to three lines: a title with a chip, a
 * subtitle with a tag, and further information. In each line the text can give way while the chip
 * or tag keeps its width. Texts pass through `TextOrElement`, with styles ordered from the shared
 * fitting over the theme to the caller.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { fittingText } from '../layout/fittingText';
import { TextOrElement } from '../layout/TextOrElement';
import { useTheme } from '../themes/useTheme';
import type { TypographyProps } from '../types/TypographyProps';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface ListItemAssetProps extends ElementNames {
  title?: ReactNode;
  titleVariant?: TypographyProps['variant'];
  /**
   * Comes after the theme's title style, so it can replace single properties of it.
   */
  titleStyle?: StyleProp<TextStyle>;
  /**
   * The second line appears when either this or `tag` is given. With a tag of "12 min" and no
   * subtitle, the line is still drawn.
   */
  subtitle?: ReactNode;
  subtitleVariant?: TypographyProps['variant'];
  subtitleStyle?: StyleProp<TextStyle>;
  /** Undefined and 0 stand for no limit. */
  subtitleNumberOfLines?: number;
  icon?: ReactNode;
  /** A small chip beside the subtitle, with a duration. */
  tag?: ReactNode;
  /** Beside the title. */
  chipTitleTag?: ReactNode;
  /**
   * Drawn on a line of its own below the subtitle. It has a fixed variant and, unlike the title
   * and subtitle, no style prop.
   */
  info1?: ReactNode;
  /**
   * As with the subtitle, 0 is turned into undefined before it reaches the text, so 0 means no
   * limit and 2 means two lines.
   */
  infoNumberOfLines?: number;
  style?: StyleProp<ViewStyle>;
}

/** A row for a vehicle, an activity or a trip: a title with details below and beside it. */
export function ListItemAsset({
  title,
  titleVariant = 'body1',
  titleStyle,
  subtitle,
  subtitleVariant = 'body2',
  subtitleStyle,
  subtitleNumberOfLines,
  icon,
  tag,
  chipTitleTag,
  info1,
  infoNumberOfLines,
  style,
  ...names
}: ListItemAssetProps) {
  const theme = useTheme();
  const styles = theme.ListItemAsset;
  return (
    <View {...elementNames(names)} style={[styles.containerStyle, style]}>
      {icon && <View style={styles.iconContainer}>{icon}</View>}
      <View style={styles.viewStyle}>
        <View style={ownStyles.titleRow}>
          <TextOrElement
            variant={titleVariant}
            style={[fittingText.inRow, styles.titleStyle(theme), titleStyle]}
          >
            {title}
          </TextOrElement>
          {chipTitleTag && <View style={ownStyles.tag}>{chipTitleTag}</View>}
        </View>
        {(subtitle || tag) && (
          <View style={styles.subtitleContainer}>
            <TextOrElement
              variant={subtitleVariant}
              numberOfLines={subtitleNumberOfLines || undefined}
              style={[fittingText.inRow, styles.subtitleStyle(theme), subtitleStyle]}
            >
              {subtitle}
            </TextOrElement>
            {tag && <View style={ownStyles.tag}>{tag}</View>}
          </View>
        )}
        {info1 && (
          <View style={styles.infoContainer}>
            <TextOrElement
              variant="body2"
              numberOfLines={infoNumberOfLines || undefined}
              style={[fittingText.inRow, styles.infoStyle(theme)]}
            >
              {info1}
            </TextOrElement>
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * `flex-start` keeps the chip at the top when the title wraps onto more lines. `flexShrink: 0`
 * makes a long text yield first, so the chip or tag is not squeezed.
 */
const ownStyles = StyleSheet.create({
  titleRow: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  tag: { flexShrink: 0 },
});
