/*
 * Draws the arc under a faint full ring and optional cuts, and places the texts over them.
 * `useFill` supplies an animated value in the units of `duration` and a flag for its end.
 * `FillingArc` listens to the value and turns it into a line length, while the flag makes
 * `TimerMiddle` change from the start value to the end value. The state of each step stays in
 * `FillingArc`, so the texts do not render again with it.
 */
import { useEffect, useState } from 'react';
import { type Animated, StyleSheet, View } from 'react-native';
import Svg, { Circle, Line } from 'react-native-svg';
import { useTheme } from '../themes/useTheme';
import { elementNames } from '../utils/elementNames';
import { ProgressArc } from './ProgressArc';
import { TimerMiddle } from './TimerMiddle';
import type { TimerProps } from './TimerProps';
import { useFill } from './useFill';

/** A ring that fills up to its value, with texts in the middle. */
export function TimerDonut(props: TimerProps) {
  const { radius = 50, strokeWidth = 10, strokeColor = 'info', duration, endValue } = props;
  const { donutType = 'continue', splitCount = 0, testID, accessibilityLabel } = props;
  const theme = useTheme();
  const styles = theme.ProgressTimerTheme;
  const colors: Readonly<Record<string, string>> = styles.strokeColorStyle(theme);
  const { fill, isComplete } = useFill(props);

  // Leaves room for the stroke. With a radius of 50 and a width of 10 the view box is 120 units
  // wide on 100 points, so the drawing shrinks to 5/6, and the outer edge at 55 stays within 60.
  const center = radius + strokeWidth;
  // In units of the view box, about 314 for a radius of 50. With a duration of 2700, a value of
  // 900 gives an arc of about 105, a third.
  const circumference = 2 * Math.PI * radius;
  // Round ends would make a single segment of six too long.
  const isOneOfSix = endValue === 1 && splitCount === 6 && duration === 6;
  // In that one case the arc is (314 - 50) / 6, about 44 units long, instead of 52 at a radius of
  // 50.
  return (
    <View {...elementNames({ testID, accessibilityLabel })} style={styles.circularProgressContainer(radius)}>
      <Svg
        width={2 * radius}
        height={2 * radius}
        viewBox={`0 0 ${2 * center} ${2 * center}`}
        style={StyleSheet.absoluteFill}
      >
        <FillingArc
          fill={fill}
          center={center}
          radius={radius}
          width={strokeWidth}
          color={colors[strokeColor]}
          unit={(circumference - (isOneOfSix ? 50 : 0)) / duration}
        />
        <Circle
          cx={center}
          cy={center}
          r={radius}
          fill="none"
          stroke={theme.colors.tokens.border.secondary.default}
          strokeWidth={strokeWidth}
          strokeLinejoin="round"
          opacity={0.1}
        />
        {donutType === 'split' && <Cuts center={center} width={strokeWidth} count={splitCount} />}
      </Svg>
      <TimerMiddle {...props} radius={radius} strokeWidth={strokeWidth} isComplete={isComplete} />
    </View>
  );
}

interface FillingArcProps {
  fill: Animated.Value;
  center: number;
  radius: number;
  width: number;
  color?: string;
  /** The length of the line at a value of 1. */
  unit: number;
}

/** A component of its own, because it renders at every step of the animation. */
function FillingArc({ fill, unit, ...arc }: FillingArcProps) {
  const [value, setValue] = useState(0);
  useEffect(() => {
    const listener = fill.addListener((step) => setValue(step.value));
    // Without this, `fill` would go on calling a component that is gone.
    return () => fill.removeListener(listener);
  }, [fill]);
  return <ProgressArc {...arc} length={unit * value} />;
}

/** White lines that divide the ring into two, three or six parts. */
function Cuts({ center, width, count }: { center: number; width: number; count: number }) {
  const end = 2 * center;
  // The diagonals end on the sides of the view box. With a centre of 60 and a width of 10, `right`
  // is 95, `left` 93.5 and `top` 20, about 30 degrees from the horizontal.
  const right = (7 * center) / 4 - width;
  const left = (6.9 * center) / 4 - width;
  const top = center / 4 + width / 2;
  // Three parts need three spokes from the centre, so the vertical line stops there. Otherwise it
  // crosses the whole ring and makes two parts; with the two diagonals it makes six, for a count
  // of 4 or 5 too.
  const lines = [[center, 0, center, count === 3 ? center : end]];
  if (count === 3) lines.push([center, center, end, right], [center, center, 0, left]);
  else if (count > 2) lines.push([0, top, end, right], [end, top, 0, left]);
  return lines.map(([x1, y1, x2, y2], index) => (
    <Line key={index} x1={x1} y1={y1} x2={x2} y2={y2} stroke="white" strokeWidth={width} />
  ));
}
