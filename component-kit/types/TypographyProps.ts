import type { ReactNode } from 'react';
import type { LayoutChangeEvent, StyleProp, TextLayoutEvent, TextStyle } from 'react-native';
import type { TypographyVariant } from '../themes/components/typographyTheme';
import type { ElementNames } from '../utils/elementNames';

export interface TypographyProps extends ElementNames {
  /** A name outside the table is drawn as "body1". */
  variant?: TypographyVariant | (string & {});
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
  ellipsizeMode?: 'head' | 'middle' | 'tail' | 'clip';
  /** How far the letters may grow with the text size that the driver has set. */
  maxFontSizeMultiplier?: number;
  onTextLayout?: (event: TextLayoutEvent) => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  onPress?: () => void;
  onLongPress?: () => void;
  children?: ReactNode;
}
