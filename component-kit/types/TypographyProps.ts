/*
 * Types a text element by its variant, its limits on lines and size, and its layout and press
 * handlers.
 */
import type { ReactNode } from 'react';
import type { LayoutChangeEvent, StyleProp, TextLayoutEvent, TextStyle } from 'react-native';
import type { TypographyVariant } from '../themes/components/typographyTheme';
import type { ElementNames } from '../utils/elementNames';

/**
 * `string & {}` admits any text as a variant without absorbing the known names, so editors still
 * suggest them.
 */
export interface TypographyProps extends ElementNames {
  /** An unknown name is shown as "body1". */
  variant?: TypographyVariant | (string & {});
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
  ellipsizeMode?: 'head' | 'middle' | 'tail' | 'clip';
  /** The limit for the driver's text size. */
  maxFontSizeMultiplier?: number;
  onTextLayout?: (event: TextLayoutEvent) => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  onPress?: () => void;
  onLongPress?: () => void;
  children?: ReactNode;
}
