import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface BadgeProps extends ElementNames {
  variant?: 'notification' | 'information';
  status?: 'error';
  /** Without content the badge shows no text. */
  badgeContent?: string | number;
  /** How far the bubble is moved from the corner of what the badge wraps. */
  position?: { vertical?: number; horizontal?: number };
  onPress?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  /** The button or icon that carries the badge. */
  children?: ReactNode;
}
