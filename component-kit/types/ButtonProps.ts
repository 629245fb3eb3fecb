import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface ButtonProps extends ElementNames {
  /** In use: "contained", "containedDestructive", "outlined", "text", "textDestructive". */
  variant?: string;
  /** "small", "medium" or "large": mostly the size class of the device. */
  size?: string;
  title?: string;
  startIcon?: ReactNode;
  endIcon?: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
  loading?: boolean;
  width?: 'auto';
  containerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  children?: ReactNode;
}
