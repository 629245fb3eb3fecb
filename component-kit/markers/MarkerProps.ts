import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface MarkerProps extends ElementNames {
  /** "static" is a pin for a place, "dynamic" the mark of a moving vehicle. */
  variant?: 'static' | 'dynamic';
  size?: 'small' | 'medium';
  selected?: boolean;
  /** An icon, or a letter as text. */
  icon?: ReactNode;
  iconColor?: string;
  markerBackgroundColor?: string;
  strokeColor?: string;
  showStatus?: boolean;
  statusIcon?: ReactNode;
  statusIconColor?: string;
  statusBackgroundColor?: string;
  label?: string;
  /** Shows an arrow in the direction of the vehicle instead of the pin. */
  isNavigation?: boolean;
  /** Degrees, clockwise from north. */
  bearing?: number;
  /** The order among overlapping markers. */
  zIndex?: number;
  containerStyle?: StyleProp<ViewStyle>;
}
