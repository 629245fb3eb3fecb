/*
 * Types a container with an optional shadow, styled as a view.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface PanelProps extends ElementNames {
  hasShadow?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
