/*
 * Draws an icon chosen by drawing name or by letter, and fills in the theme's medium size and
 * primary icon colour where the caller gives none.
 */
import type { ColorValue, StyleProp, TextStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { Drawing } from './Drawing';
import { glyphLetters } from './glyphLetters';

export interface KitGlyphProps extends ElementNames {
  /** The name of a drawing, such as "SteeringWheelRegular". */
  name?: string;
  /** The letter of a drawing in `Icons`. */
  letter?: string;
  size?: number;
  color?: ColorValue;
  style?: StyleProp<TextStyle>;
}

/**
 * A name wins over a letter. If neither leads to a drawing, the icon stays empty but keeps its
 * size.
 */
export function KitGlyph({ name, letter = '', size, color, style, ...names }: KitGlyphProps) {
  const theme = useTheme();
  return (
    <Drawing
      {...names}
      name={name ?? glyphLetters[letter]}
      size={size ?? theme.Icon.sizes.medium}
      color={color ?? theme.colors.tokens.icon.primary}
      style={style}
    />
  );
}
