import type { ReactNode } from 'react';
import type { ColorValue, StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface AppBarProps extends ElementNames {
  placement?: 'left' | 'center';
  leftComponent?: ReactNode;
  centerComponent?: ReactNode;
  rightComponent?: ReactNode;
  /** "default", "warning" or "error". */
  color?: string;
  /** Another name of `color`. */
  type?: string;
  backgroundColor?: ColorValue;
  containerStyle?: StyleProp<ViewStyle>;
  /** Takes the place of the three components. */
  children?: ReactNode;
}
