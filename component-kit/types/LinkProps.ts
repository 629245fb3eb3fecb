/*
 * Types a pressable text by its content, typographic variant and text style. Its handler `onClick`
 * receives no event.
 */
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { TypographyVariant } from '../themes/typographyTheme';
import type { ElementNames } from './ElementNames';

export interface LinkProps extends ElementNames {
  onClick?: () => void;
  variant?: TypographyVariant;
  style?: StyleProp<TextStyle>;
  disabled?: boolean;
  children?: ReactNode;
}
