import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import { elementNames } from '../utils/elementNames';
import { Ring } from './Ring';
import type { TimerProps } from './TimerProps';

const tick = 250;

/** Counts down in real time and calls `onComplete` once. */
export function TimerCountdown({
  duration,
  startValue = duration,
  endValue = 0,
  radius = 50,
  strokeWidth = 10,
  strokeColor = 'info',
  fixedText,
  onComplete,
  ...names
}: TimerProps) {
  const theme = useTheme();
  const styles = theme.TimerAnimationTheme;
  const colors: Readonly<Record<string, string>> = theme.ProgressTimerTheme.strokeColorStyle(theme);
  const left = useCountdown({ duration, onComplete });
  const value = endValue + (startValue - endValue) * left;
  return (
    <View {...elementNames(names)} role="timer" style={styles.circularProgressContainer(radius)}>
      <Ring
        size={2 * radius}
        width={strokeWidth}
        share={left}
        color={colors[strokeColor]}
        trackColor={theme.colors.tokens.border.secondary.alternate}
      >
        <View style={ownStyles.middle}>
          <Typography style={styles.animatedTextStyle(theme)}>{minutesAndSeconds(value)}</Typography>
        </View>
        {fixedText ? (
          <Typography style={[StyleSheet.absoluteFill, styles.subtitleStyle(theme)]}>{fixedText}</Typography>
        ) : null}
      </Ring>
    </View>
  );
}

function minutesAndSeconds(seconds: number): string {
  const whole = Math.ceil(seconds);
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}

const ownStyles = StyleSheet.create({
  // Moves the text down, because its own style moves it up by 20.
  middle: { paddingTop: 40 },
});

interface CountdownOptions {
  /** Seconds. */
  duration: number;
  onComplete?: () => void;
}

/**
 * The share of the time that is left, from 1 to 0. By the clock, because the timers of an app in the background stop,
 * and the driver would stay signed in for longer. Setting the clock back must not have that effect either.
 */
function useCountdown({ duration, onComplete }: CountdownOptions): number {
  const [left, setLeft] = useState(1);
  const complete = useEffectEvent(() => onComplete?.());

  useEffect(() => {
    const length = duration * 1000;
    let rest = length;
    let last = Date.now();
    const timer = setInterval(() => {
      const now = Date.now();
      rest -= Math.max(0, now - last);
      last = now;
      setLeft(rest > 0 ? rest / length : 0);
      if (rest > 0) return;
      clearInterval(timer);
      complete();
    }, tick);
    return () => clearInterval(timer);
  }, [duration]);

  return left;
}
