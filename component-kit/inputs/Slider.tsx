import { useState } from 'react';
import { View } from 'react-native';
import { isRightToLeft } from '../layout/isRightToLeft';
import { useTheme } from '../themes/useTheme';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';

export interface SliderProps extends ElementNames {
  value?: number;
  minimumValue?: number;
  maximumValue?: number;
  onValueChange?: (value: number) => void;
}

/** The change of the value for each arrow key, as a share of the bar. */
const keySteps: Readonly<Record<string, number>> = { ArrowLeft: -0.1, ArrowRight: 0.1 };

/** A bar that is filled up to its value. A press on it or an arrow key changes the value. */
export function Slider({
  value = 0,
  minimumValue = 0,
  maximumValue = 1,
  onValueChange,
  ...names
}: SliderProps) {
  const { tokens } = useTheme().colors;
  const [width, setWidth] = useState(0);
  const range = maximumValue - minimumValue;
  const share = range > 0 ? Math.min(1, Math.max(0, (value - minimumValue) / range)) : 0;
  const set = (wanted: number) => onValueChange?.(minimumValue + Math.min(1, Math.max(0, wanted)) * range);
  return (
    <View
      {...controlNames(names, false)}
      accessible
      role="slider"
      tabIndex={0}
      aria-valuemin={minimumValue}
      aria-valuemax={maximumValue}
      aria-valuenow={value}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      // A touch handler instead of `onPress`, because presses have no position in a browser.
      onStartShouldSetResponder={() => width > 0}
      onResponderRelease={({ nativeEvent: { locationX } }) =>
        set((isRightToLeft() ? width - locationX : locationX) / width)
      }
      onKeyDown={({ nativeEvent }) => {
        const step = keySteps[nativeEvent.key];
        if (step) set(isRightToLeft() ? share - step : share + step);
      }}
      style={{ height: 44, justifyContent: 'center' }}
    >
      <View
        style={{
          height: 4,
          borderRadius: 2,
          pointerEvents: 'none',
          backgroundColor: tokens.interactive.active.background,
        }}
      >
        <View
          style={{ width: `${share * 100}%`, height: 4, backgroundColor: tokens.interactive.active.default }}
        />
      </View>
    </View>
  );
}
