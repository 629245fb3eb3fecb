import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface IconButtonProps extends ElementNames {
  /** A name of the colour table, or a colour. */
  color?: string;
  size?: 'small' | 'medium' | 'large' | 'xlarge';
  onPress?: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  iconMarginRight?: number;
  /** The icon. Its own colour wins over that of the button. */
  children?: ReactNode;
}
