/*
 * Picks a drawing by the marker's state, hands it the remaining props and adds a label if there is
 * one.
 */
import { View } from 'react-native';
import { useTheme } from '../themes/useTheme';
import { elementNames } from '../utils/elementNames';
import { HeadingMark } from './HeadingMark';
import { MarkerLabel } from './MarkerLabel';
import { MarkerPin } from './MarkerPin';
import type { MarkerProps } from './MarkerProps';
import { VehicleMark } from './VehicleMark';

/** The content of a marker on a map. The map handles the position, the order and the presses. */
export function Marker({ containerStyle, zIndex, testID, accessibilityLabel, ...props }: MarkerProps) {
  const { Marker: styles } = useTheme();
  // The defaults serve the choice below and the label; the drawing still gets the props without
  // them.
  const { variant = 'static', selected = false, isNavigation = false, label, size } = props;
  // Navigation wins over the variant, and a selected vehicle changes to a pin: dynamic with
  // selected gives MarkerPin.
  const Drawing = isNavigation ? HeadingMark : variant === 'dynamic' && !selected ? VehicleMark : MarkerPin;
  return (
    <View
      {...elementNames({ testID, accessibilityLabel })}
      style={[styles.containerStyle, zIndex !== undefined && { zIndex }, containerStyle]}
    >
      <Drawing {...props} />
      {label ? <MarkerLabel isLarge={size === 'medium' || selected}>{label}</MarkerLabel> : null}
    </View>
  );
}
