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
  /** The same as `color`. */
  type?: string;
  backgroundColor?: ColorValue;
  containerStyle?: StyleProp<ViewStyle>;
  /** Replaces the three components. */
  children?: ReactNode;
}
