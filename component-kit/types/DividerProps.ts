/*
 * Types the props of a divider. `dashOptions` and each of its fields can be left out separately.
 */
import type { ColorValue, StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface DividerProps extends ElementNames {
  variant?: 'solid' | 'dashed';
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
  dashOptions?: { gap?: number; length?: number; thickness?: number; style?: StyleProp<ViewStyle> };
  subHeader?: string;
}
