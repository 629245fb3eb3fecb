/*
 * Types a container with two separate view styles and a handler that receives the layout event of
 * `react-native`.
 */
import type { ReactNode } from 'react';
import type { LayoutChangeEvent, StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface PaperProps extends ElementNames {
  style?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  onLayout?: (event: LayoutChangeEvent) => void;
  children?: ReactNode;
}
