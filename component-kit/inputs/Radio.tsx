import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface RadioProps extends ElementNames {
  checked?: boolean;
  size?: 'small' | 'medium';
  /** The value that the mark stands for. */
  value?: unknown;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The mark of a choice. The row around it handles presses, and tells a screen reader whether it is chosen. */
export function Radio({
  checked = false,
  size = 'medium',
  value: _,
  disabled = false,
  style,
  ...names
}: RadioProps) {
  const theme = useTheme();
  const { outerCircle, innerCircle } = theme.Radio;
  const state = disabled ? 'disabled' : 'primary';
  return (
    <View
      {...elementNames(names)}
      aria-hidden
      style={[
        outerCircle.positioning,
        outerCircle.sizes[size] ?? outerCircle.sizes.medium,
        outerCircle.colors(theme, checked)[state],
        style,
      ]}
    >
      {checked && (
        <View
          style={[
            innerCircle.sizes[size] ?? innerCircle.sizes.medium,
            { backgroundColor: innerCircle.colors(theme)[state] },
          ]}
        />
      )}
    </View>
  );
}
