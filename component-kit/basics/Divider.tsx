/*
 * Draws a dividing line, either as a thin View with a background or as a row of SVG dashes.
 * `Divider` only chooses between the two, and each takes its missing values from the theme. The
 * solid form can carry a hint with an info icon beneath it.
 */
import { type ColorValue, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { DashedLine } from './DashedLine';
import { Typography } from './Typography';

interface DividerProps extends ElementNames {
  variant?: 'solid' | 'dashed';
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
  /**
   * Read only for the dashed variant. Of `style`, only the `borderRadius` counts: above 0 it makes
   * the ends round.
   */
  dashOptions?: { gap?: number; length?: number; thickness?: number; style?: StyleProp<ViewStyle> };
  subHeader?: string;
}

/**
 * Any variant but "dashed" gives the solid line, also when it is left out.
 */
export function Divider({ variant, ...props }: DividerProps) {
  return variant === 'dashed' ? <Dashes {...props} /> : <SolidLine {...props} />;
}

/**
 * `dashOptions` is taken out under the name `_` so that it does not reach the View with the rest.
 */
function SolidLine({ color, style, subHeader, dashOptions: _, ...names }: DividerProps) {
  const theme = useTheme();
  const { Divider: styles, colors } = theme;
  const line = (
    <View
      {...names}
      style={[
        styles.style(colors.palette.other.divider),
        color !== undefined && { backgroundColor: color },
        style,
      ]}
    />
  );
  if (!subHeader) return line;
  // `style` is applied to the line and to the hint, so a margin set there counts for both.
  return (
    <>
      {line}
      <View style={[styles.subHeaderForDivider, style]}>
        <View style={styles.iconStyle}>
          <Icon fontSize={20} color={colors.tokens.text.secondary}>
            info
          </Icon>
        </View>
        <Typography variant="body2" style={[{ flexShrink: 1 }, styles.subHeaderInput(theme)]}>
          {subHeader}
        </Typography>
      </View>
    </>
  );
}

/** A dashed line as wide as its box. Short dashes with round ends are dots. */
function Dashes({ color, style, dashOptions = {} }: DividerProps) {
  const { Divider: styles, colors } = useTheme();
  const gap = dashOptions.gap ?? styles.dashGap;
  const length = dashOptions.length ?? styles.dashLength;
  const thickness = dashOptions.thickness ?? styles.dashThickness;
  // Flattening lets the style be an array or undefined. A radius in percent becomes NaN here and
  // gives flat ends.
  const isRound = Number(StyleSheet.flatten(dashOptions.style ?? styles.dashStyle)?.borderRadius ?? 0) > 0;
  // A round end makes the dash longer by half the thickness.
  const ends = isRound ? thickness : 0;
  // Length 6, gap 4 and thickness 2 with round ends give the pattern 4 and 6, which looks like 6
  // and 4 once the ends are drawn. The floor of 0.01 keeps a dash no longer than the thickness
  // from becoming zero or negative.
  return (
    <View style={[{ alignSelf: 'stretch', height: thickness }, style]}>
      <DashedLine
        color={color ?? colors.palette.other.divider}
        thickness={thickness}
        dash={Math.max(length - ends, 0.01)}
        gap={gap + ends}
        hasRoundEnds={isRound}
      />
    </View>
  );
}
