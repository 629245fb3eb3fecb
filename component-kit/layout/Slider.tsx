/*
 * Draws a slider that keeps no value of its own: a press only reports the new value, and the bar
 * moves when the caller passes it back as `value`. The one state is the measured width, needed to
 * turn a press position into a value.
 */
import { useState } from 'react';
import { Pressable, View } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../types/ElementNames';
import { controlNames } from '../utils/controlNames';

export interface SliderProps extends ElementNames {
  value?: number;
  minimumValue?: number;
  maximumValue?: number;
  onValueChange?: (value: number) => void;
}

/** A bar filled up to its value; a press on it sets the value. */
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
  // The filled part, kept within 0 and 1: value 30 between 20 and 70 gives 10 / 50 = 0.2, a bar of
  // 20%. An empty or negative range gives 0 instead of a division by zero.
  const share = range > 0 ? Math.min(1, Math.max(0, (value - minimumValue) / range)) : 0;
  return (
    <Pressable
      {...controlNames(names, false)}
      role="slider"
      aria-valuemin={minimumValue}
      aria-valuemax={maximumValue}
      aria-valuenow={value}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onPress={({ nativeEvent }) => {
        // Until the first layout the width is 0 and a press is ignored. At 50 of 200 wide, the
        // range 20 to 70 gives 20 + 0.25 * 50 = 32.5.
        if (width > 0) onValueChange?.(minimumValue + (nativeEvent.locationX / width) * range);
      }}
      style={{ height: 44, justifyContent: 'center' }}
    >
      <View style={{ height: 4, borderRadius: 2, backgroundColor: tokens.interactive.active.background }}>
        <View
          style={{ width: `${share * 100}%`, height: 4, backgroundColor: tokens.interactive.active.default }}
        />
      </View>
    </Pressable>
  );
}
