/*
 * Lays the texts of a ring over each other, each in a layer of the ring's full size that its theme
 * style moves into place. `TimerMiddle` scales them together, and `Texts` picks the layers by
 * `variant`. `valueText` finds the main text, which for a plain value depends on whether the ring
 * has finished. Layers without text are left out.
 */
import { type StyleProp, StyleSheet, type TextStyle, useWindowDimensions, View } from 'react-native';
import { Divider } from '../basics/Divider';
import { Typography } from '../basics/Typography';
import { largestInCircle } from '../layout/fittingText';
import { useTheme } from '../themes/useTheme';
import { getTimeSpanStringHHMM } from '../utils/timeSpans';
import type { TimerProps } from './TimerProps';

interface TimerMiddleProps extends TimerProps {
  radius: number;
  strokeWidth: number;
  /** Whether the ring has reached its value. */
  isComplete: boolean;
}

/**
 * The ring does not grow with the driver's text size. Its texts do, but only as a whole and until they fill it, since
 * each has its fixed position.
 */
export function TimerMiddle(props: TimerMiddleProps) {
  // The whole box is scaled, so distances grow with the letters. Each `Layer` turns off the
  // system's own text scaling, or the texts would grow twice.
  const scale = Math.min(useWindowDimensions().fontScale, largestInCircle);
  return (
    <View style={[StyleSheet.absoluteFill, { transform: [{ scale }] }]}>
      <Texts {...props} />
    </View>
  );
}

function Texts(props: TimerMiddleProps) {
  const { variant, radius, strokeWidth, fixedText, textDivider = false } = props;
  const theme = useTheme();
  const styles = theme.ProgressTimerTheme;

  // These two variants show a single text, and ignore `fixedText` and the divider.
  if (variant === 'percentage' || variant === 'Timer') {
    const text = variant === 'Timer' ? props.timer : props.percentageValue;
    return <Layer style={styles.scoreBlockTimer(theme, radius - strokeWidth)}>{text}</Layer>;
  }
  return (
    <>
      <Layer style={styles.animatedTextStyle(variant, theme, radius, strokeWidth)}>{valueText(props)}</Layer>
      {variant === 'topValueDescription' && (
        <Layer style={styles.topValueDescription(theme, radius, strokeWidth)}>
          {props.topValueDescription}
        </Layer>
      )}
      {textDivider && variant !== 'description' && (
        <Divider
          color={theme.colors.tokens.border.secondary.default}
          style={[ownStyles.line, styles.dividerStyle(radius, variant, strokeWidth)]}
        />
      )}
      <Layer style={styles.subtitleStyle(variant, theme, radius, strokeWidth)}>{fixedText}</Layer>
    </>
  );
}

function valueText({ variant, isComplete, counter, ...values }: TimerMiddleProps) {
  // Without an end value the whole ring fills, so the text then ends at `duration` too.
  const { description, fractionNumerator, startValue = 0, endValue = values.duration } = values;
  if (variant === 'description') return description;
  if (variant === 'fraction' || variant === 'topValueDescription') return fractionNumerator;
  // The text does not count along with the arc. For an end of 900 it stays at "00:00" and becomes
  // "00:15" on completion. An end beyond `duration` is shown in full, though the ring stops at
  // full.
  const value = isComplete ? endValue : startValue;
  return counter ? value : getTimeSpanStringHHMM(value);
}

/** A line of text as large as the ring. Its style moves it down to its position. */
function Layer({ style, children }: { style: StyleProp<TextStyle>; children?: string | number }) {
  // Checks for the empty cases one by one, because a plain truth test would also hide the number
  // 0.
  if (children === undefined || children === null || children === '') return null;
  return (
    <Typography maxFontSizeMultiplier={1} style={[StyleSheet.absoluteFill, style]}>
      {String(children)}
    </Typography>
  );
}

const ownStyles = StyleSheet.create({ line: { position: 'absolute' } });
