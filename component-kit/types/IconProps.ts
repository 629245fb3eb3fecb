import type { ColorValue, StyleProp, TextStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

/** "small" 16, "medium" 22, "large" 24, or the size itself. */
export type IconSize = 'small' | 'medium' | 'large' | number;

export interface IconProps extends ElementNames {
  /** The name of the icon. */
  children: string;
  type?: string;
  fontSize?: IconSize;
  /** Wins over `fontSize`. */
  size?: IconSize;
  color?: ColorValue;
  style?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<TextStyle>;
  onPress?: () => void;
}
