import type { ColorValue, StyleProp, TextStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface DrawingProps extends ElementNames {
  name?: string;
  size: number;
  color?: ColorValue;
  /** A width or height here replaces `size`. */
  style?: StyleProp<TextStyle>;
}
