import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface ButtonProps extends ElementNames {
  /** "contained", "containedDestructive", "outlined", "text" or "textDestructive". */
  variant?: string;
  /** "small", "medium" or "large". Usually that of the device. */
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
