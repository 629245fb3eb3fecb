import { Text } from 'react-native';
import type { TypographyVariant } from '../themes/typographyTheme';
import { useTheme } from '../themes/useTheme';
import type { TypographyProps } from '../types/TypographyProps';

export function Typography({ variant = 'body1', style, children, ...others }: TypographyProps) {
  const { typography, colors } = useTheme();
  const variantStyle = typography[variant as TypographyVariant] ?? typography.body1;
  return (
    <Text {...others} style={[{ color: colors.tokens.text.primary }, variantStyle, style]}>
      {children}
    </Text>
  );
}
