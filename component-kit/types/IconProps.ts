import type { ColorValue, StyleProp, TextStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

/** "small" is 16, "medium" 22 and "large" 24. */
export type IconSize = 'small' | 'medium' | 'large' | number;

export interface IconProps extends ElementNames {
  /** The name of the icon. */
  children: string;
  type?: string;
  fontSize?: IconSize;
  /** Takes precedence over `fontSize`. */
  size?: IconSize;
  color?: ColorValue;
  style?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<TextStyle>;
  onPress?: () => void;
}
