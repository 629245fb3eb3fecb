import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface CircularProgressProps extends ElementNames {
  /** Covers the screen, so that nothing can be pressed meanwhile. */
  blockUI?: boolean;
  size?: 'large' | 'small' | number;
  animating?: boolean;
  description?: string;
  color?: 'default' | 'primary';
  style?: StyleProp<ViewStyle>;
}
