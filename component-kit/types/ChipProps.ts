/*
 * Types the props of a chip, all of them optional. `color` is an open string, so the compiler
 * accepts unknown names there, unlike for `variant` and `size`.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface ChipProps extends ElementNames {
  label?: string;
  /** "default", "info", "success", "warning" or "error". */
  color?: string;
  variant?: 'default' | 'outlined';
  size?: 'medium' | 'small';
  icon?: ReactNode;
  avatar?: ReactNode;
  onClick?: () => void;
  onDelete?: () => void;
  deleteIcon?: ReactNode;
  disabled?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}
