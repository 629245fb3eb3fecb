/*
 * Draws a ring filled by a percentage, with content in its middle and an optional title below it.
 * `ProgressCircle` turns the percentage into a share, takes missing colours from the theme and
 * hands the gap lines to `Ring` as marks, which are drawn after the arc and so cover it. The gaps
 * need the same size, bar width and rotation as the ring, or they would miss the bar or its start.
 * Props that are not used for the ring, the title or the names go on to `CircleContent`, which
 * chooses between a time, a text and an element.
 */
import type { ReactNode } from 'react';
import { type ColorValue, StyleSheet, View } from 'react-native';
import { Line } from 'react-native-svg';
import { Typography } from '../basics/Typography';
import { Fonts } from '../themes/Fonts';
import { textStyle, viewStyle } from '../themes/styleOf';
import { useTheme } from '../themes/useTheme';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { Ring } from './Ring';
import { progressContentType } from './TimerProps';

/** The text styles in a progress circle. */
const timerTextStyles = {
  holder: viewStyle({ alignItems: 'center', justifyContent: 'center' }),
  content: {
    time: {
      timePassed: textStyle({ fontFamily: Fonts.noto_bold, fontSize: 18 }),
      separator: viewStyle({ height: 1.5, width: '52%' }),
      timeTotal: textStyle({ fontFamily: Fonts.noto_regular, fontSize: 18 }),
    },
    title: textStyle({ textAlign: 'center', marginTop: 7, fontFamily: Fonts.noto_semiBold, fontSize: 16 }),
  },
};

/**
 * Both texts are shown as they come, so the caller formats them. The separator is drawn even if
 * one is missing.
 */
export interface TimeContent {
  timePassed?: string;
  timeTotal?: string;
}

export interface ProgressCircleProps extends ElementNames {
  /** 0 to 100. */
  percentage?: number;
  /** The diameter. */
  circleSize?: number;
  /**
   * Also the length of the gap lines, so that they cut through the whole bar.
   */
  progressBarWidth?: number;
  /** The space around the circle. */
  padding?: number;
  tintColor?: ColorValue;
  backgroundColor?: ColorValue;
  /**
   * Gaps are painted lines and not holes, so this has to match the surface behind the circle.
   */
  gapColor?: ColorValue;
  /**
   * Above 1, the arc also gets flat ends. A fraction is rounded down for the gaps, so 3.7 gives
   * three.
   */
  divideInParts?: number;
  spaceBetweenParts?: number;
  /** The start of the ring in degrees, clockwise from the top. */
  rotation?: number;
  /**
   * Passed on as `fontSize`, and only to content that is neither a time, a string nor a number.
   */
  iconSize?: number;
  titleColor?: ColorValue;
  contentColor?: ColorValue;
  /**
   * Used only for a time. Without it the total has the same colour as the passed time.
   */
  totalTimeColor?: ColorValue;
  /**
   * Compared only with `progressContentType.time`. With any other value, the type of `content`
   * decides.
   */
  contentType?: string;
  /** Two texts for a time, or one text or an icon. */
  content?: TimeContent | ReactNode;
  title?: string;
}

export function ProgressCircle({
  percentage = 0,
  circleSize = 96,
  progressBarWidth = 8,
  padding,
  tintColor,
  backgroundColor,
  gapColor,
  divideInParts = 1,
  spaceBetweenParts = 2,
  rotation = 0,
  titleColor,
  title,
  ...others
}: ProgressCircleProps) {
  const { palette, tokens } = useTheme().colors;
  const { testID, accessibilityLabel, ...content } = others;
  return (
    <View {...elementNames({ testID, accessibilityLabel })} style={[timerTextStyles.holder, { padding }]}>
      <Ring
        size={circleSize}
        width={progressBarWidth}
        share={percentage / 100}
        color={tintColor ?? palette.primary.main}
        trackColor={backgroundColor ?? tokens.border.secondary.alternate}
        rotation={rotation}
        hasFlatEnds={divideInParts > 1}
        marks={
          <Gaps
            count={divideInParts}
            size={circleSize}
            depth={progressBarWidth}
            width={spaceBetweenParts}
            rotation={rotation}
            color={gapColor ?? palette.background.paper}
          />
        }
      >
        <CircleContent {...content} />
      </Ring>
      {title ? (
        <Typography
          style={[timerTextStyles.content.title, titleColor !== undefined && { color: titleColor }]}
        >
          {title}
        </Typography>
      ) : null}
    </View>
  );
}

interface GapsProps {
  count: number;
  size: number;
  depth: number;
  width: number;
  rotation: number;
  color: ColorValue;
}

/** Splits the ring into equal parts. */
function Gaps({ count, size, depth, width, rotation, color }: GapsProps) {
  // Written as a negation so that NaN draws nothing either.
  if (!(count > 1)) return null;
  const center = size / 2;
  // Each line starts at the top of the ring and is turned about its centre. Four parts with a
  // rotation of 0 give 0, 90, 180 and 270 degrees.
  return Array.from({ length: Math.floor(count) }, (_, index) => (
    <Line
      key={index}
      x1={center}
      x2={center}
      y1={0}
      y2={depth}
      stroke={color}
      strokeWidth={width}
      transform={`rotate(${rotation + (360 * index) / Math.floor(count)} ${center} ${center})`}
    />
  ));
}

type CircleContentProps = Pick<
  ProgressCircleProps,
  'contentType' | 'content' | 'contentColor' | 'totalTimeColor' | 'iconSize'
>;

function CircleContent({ contentType, content, contentColor, totalTimeColor, iconSize }: CircleContentProps) {
  const { colors } = useTheme();
  const color = contentColor ?? colors.tokens.text.primary;
  const { timePassed, separator, timeTotal } = timerTextStyles.content.time;
  if (contentType === progressContentType.time) {
    const time = content as TimeContent | undefined;
    return (
      <View style={[timerTextStyles.holder, styles.time]}>
        <Typography style={[timePassed, { color }]}>{time?.timePassed}</Typography>
        <View style={[separator, { backgroundColor: color }]} />
        <Typography style={[timeTotal, { color: totalTimeColor ?? color }]}>{time?.timeTotal}</Typography>
      </View>
    );
  }
  // Tests the type and not the truth of the content, so that the number 0 is shown.
  if (typeof content === 'string' || typeof content === 'number') {
    return <Typography style={[timePassed, { color }]}>{content}</Typography>;
  }
  return copyElement(content as ReactNode, { color, ...(iconSize !== undefined && { fontSize: iconSize }) });
}

/**
 * The separator takes 52% of this box. Without the full width the box would shrink to its texts;
 * in a circle of 96 the line is about 50 wide.
 */
const styles = StyleSheet.create({
  time: { width: '100%' },
});
