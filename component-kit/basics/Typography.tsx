import { Text } from 'react-native';
import type { TypographyVariant } from '../themes/typographyTheme';
import { useTheme } from '../themes/useTheme';
import type { TypographyProps } from '../types/TypographyProps';
import { useTextLines } from './useTextLines';

export function Typography({
  variant = 'body1',
  style,
  onTextLayout,
  onLayout,
  children,
  ...others
}: TypographyProps) {
  const { typography, colors } = useTheme();
  const variantStyle = typography[variant as TypographyVariant] ?? typography.body1;
  const layout = useTextLines({ onTextLayout, onLayout });
  return (
    <Text {...others} {...layout} style={[{ color: colors.tokens.text.primary }, variantStyle, style]}>
      {children}
    </Text>
  );
}
