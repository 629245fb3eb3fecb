/*
 * Turns a value into a whole percentage and shows it as a ring with the number in its middle. The
 * label, the ring and the value for screen readers are fed from that one rounded number, so they
 * cannot disagree.
 */
import { View } from 'react-native';
import { Typography } from '../basics/Typography';
import { largestInCircle } from '../layout/fittingText';
import { useTheme } from '../themes/useTheme';
import { Ring } from '../timers/Ring';
import { useProgressName } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';

interface LabelCircularProgressProps extends ElementNames {
  /** 0 to 100. */
  value?: number;
  color?: 'default' | 'primary';
}

/**
 * The outer diameter. With a margin of 4 on both sides, 48 remain for the ring.
 */
const size = 56;
/** The margin between the ring and the edge of its background. */
const margin = 4;

/** The sent or loaded share of a picture in percent. It lies on the picture and therefore has its own background. */
export function LabelCircularProgress({
  value = 0,
  color = 'primary',
  ...names
}: LabelCircularProgressProps) {
  const theme = useTheme();
  const name = useProgressName(names);
  const { colors, labelProgressStyle } = theme.LabelCircularProgress;
  const { palette, tokens } = theme.colors;
  // `Math.min` and `Math.max` pass NaN on, so it is sorted out first; infinity becomes 0 as well,
  // not 100. Otherwise -5 gives 0, 36.6 gives 37 and 140 gives 100.
  const percent = Number.isFinite(value) ? Math.round(Math.min(100, Math.max(0, value))) : 0;
  const ink = (colors[color] ?? colors.primary)(theme);
  // Decides the background, the track and the text together, because they must contrast with each
  // other. Change them as a set.
  const isLight = color === 'default';
  return (
    <View
      {...name}
      accessible
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={{
        width: size,
        height: size,
        borderRadius: size / 2,
        padding: margin,
        backgroundColor: isLight ? tokens.background.snackbar : palette.background.paper,
      }}
    >
      <Ring
        size={size - 2 * margin}
        width={4}
        share={percent / 100}
        color={ink}
        trackColor={isLight ? tokens.surface.neutral.hover : tokens.surface.neutral.alternate}
      >
        <View style={labelProgressStyle}>
          <Typography
            variant="body3"
            maxFontSizeMultiplier={largestInCircle}
            style={{ color: isLight ? ink : tokens.text.primary }}
          >
            {`${percent}%`}
          </Typography>
        </View>
      </Ring>
    </View>
  );
}
