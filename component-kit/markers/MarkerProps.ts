import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface MarkerProps extends ElementNames {
  /** A pin for a place, or the mark of a moving vehicle. */
  variant?: 'static' | 'dynamic';
  size?: 'small' | 'medium';
  selected?: boolean;
  /** A text is drawn as a letter in the pin. */
  icon?: ReactNode;
  iconColor?: string;
  markerBackgroundColor?: string;
  strokeColor?: string;
  showStatus?: boolean;
  statusIcon?: ReactNode;
  statusIconColor?: string;
  statusBackgroundColor?: string;
  label?: string;
  /** An arrow to where the vehicle is heading, in place of the pin. */
  isNavigation?: boolean;
  /** Degrees, clockwise from north. */
  bearing?: number;
  /** The order among marks that overlap. */
  zIndex?: number;
  containerStyle?: StyleProp<ViewStyle>;
}
