/*
 * Draws a two-state switch that keeps no state of its own. `toggle` serves both the press and
 * pressBySpace: it reports the opposite of `value`, and the thumb changes sides only once the
 * parent passes the new `value` back. While disabled, pressBySpace gets no handler, and the track
 * is drawn at half opacity.
 */
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';

export interface SwitchProps extends ElementNames {
  value?: boolean;
  /** Called with the value that the driver has chosen. */
  onValueChange?: (value: boolean) => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * Serves both as the drawn size and as the input of touchMargin, so the two change together. The
 * height has to fit the thumb: 22 plus 3 of padding above and below makes 28.
 */
const size = { width: 48, height: 28 };

/** Not the browser's own switch, which is too small for gloves. */
export function Switch({ value = false, onValueChange, disabled = false, style, ...names }: SwitchProps) {
  const theme = useTheme();
  const { trackColor, thumbColor } = theme.Switch;
  const toggle = () => onValueChange?.(!value);
  return (
    <Pressable
      {...controlNames(names, false)}
      role="switch"
      aria-checked={value}
      disabled={disabled}
      onPress={toggle}
      {...pressBySpace(disabled ? undefined : toggle)}
      hitSlop={touchMargin(size)}
      style={[
        size,
        styles.track,
        { backgroundColor: trackColor(theme)[value ? 'true' : 'false'] },
        value && styles.on,
        disabled && styles.disabled,
        style,
      ]}
    >
      <TouchArea />
      <View style={[styles.thumb, { backgroundColor: thumbColor(theme, value) }]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  track: { flexDirection: 'row', alignItems: 'center', borderRadius: 14, padding: 3 },
  on: { justifyContent: 'flex-end' },
  disabled: { opacity: 0.5 },
  thumb: { width: 22, height: 22, borderRadius: 11 },
});
