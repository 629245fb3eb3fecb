/*
 * Draws a text in a variant of the theme, on top of the primary text colour and the style from
 * `fromLineStart`. The caller's style comes last and wins.
 */
import { Text } from 'react-native';
import { fromLineStart } from '../layout/isRightToLeft';
import type { TypographyVariant } from '../themes/components/typographyTheme';
import { useTheme } from '../themes/useTheme';
import type { TypographyProps } from '../types/TypographyProps';
import { MeasuredText } from './MeasuredText';

export function Typography({ variant = 'body1', style, children, ...others }: TypographyProps) {
  const { typography, colors } = useTheme();
  // The cast lets any string through, so a name the theme lacks falls back to `body1`.
  const variantStyle = typography[variant as TypographyVariant] ?? typography.body1;
  // Where the two components differ, adding or dropping `onTextLayout` later mounts the text anew.
  const TextView = others.onTextLayout ? MeasuredText : Text;
  return (
    <TextView
      {...others}
      style={[{ color: colors.tokens.text.primary }, fromLineStart(), variantStyle, style]}
    >
      {children}
    </TextView>
  );
}
