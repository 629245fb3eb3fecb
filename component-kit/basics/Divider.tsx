import { StyleSheet, View } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { DividerProps } from '../types/DividerProps';
import { Typography } from './Typography';

export function Divider({ variant, ...props }: DividerProps) {
  return variant === 'dashed' ? <DashedLine {...props} /> : <SolidLine {...props} />;
}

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

/** A row of dashes as wide as its box; with round ends short ones are dots. */
function DashedLine({ color, style, dashOptions = {} }: DividerProps) {
  const { Divider: styles, colors } = useTheme();
  const gap = dashOptions.gap ?? styles.dashGap;
  const length = dashOptions.length ?? styles.dashLength;
  const thickness = dashOptions.thickness ?? styles.dashThickness;
  const isRound = Number(StyleSheet.flatten(dashOptions.style ?? styles.dashStyle)?.borderRadius ?? 0) > 0;
  // Round ends reach half the thickness beyond a dash on each side.
  const ends = isRound ? thickness : 0;
  return (
    <View style={[{ alignSelf: 'stretch', height: thickness }, style]}>
      <Svg width="100%" height={thickness}>
        <Line
          x1={ends / 2}
          x2="100%"
          y1={thickness / 2}
          y2={thickness / 2}
          stroke={color ?? colors.palette.other.divider}
          strokeWidth={thickness}
          strokeLinecap={isRound ? 'round' : 'butt'}
          strokeDasharray={[Math.max(length - ends, 0.01), gap + ends]}
        />
      </Svg>
    </View>
  );
}
