/*
 * Draws a text that can be pressed and whose colour follows its state. `Pressable` hands `pressed`
 * to the render function, which asks the theme's `linkColor` for the colour that fits it and
 * `disabled`. The caller's style comes last and so wins over the colour and the link style of the
 * theme.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type TextStyle } from 'react-native';
import type { TypographyVariant } from '../themes/components/typographyTheme';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { Typography } from './Typography';

interface LinkProps extends ElementNames {
  onClick?: () => void;
  variant?: TypographyVariant;
  style?: StyleProp<TextStyle>;
  disabled?: boolean;
  children?: ReactNode;
}

/**
 * Goes to `touchMargin` alone. It does not set the line height of the drawn text, which comes from
 * the variant.
 */
const lineHeight = 20;

export function Link({ onClick, variant, style, disabled = false, children, ...names }: LinkProps) {
  const theme = useTheme();
  const { linkColor, linkTypeStyle } = theme.Link;
  return (
    <Pressable
      {...elementNames(names)}
      role="button"
      disabled={disabled}
      onPress={onClick}
      hitSlop={touchMargin({ height: lineHeight })}
    >
      {({ pressed }) => (
        <>
          <TouchArea />
          <Typography
            variant={variant}
            style={[{ color: linkColor(theme, pressed, disabled) }, linkTypeStyle.default, style]}
          >
            {children}
          </Typography>
        </>
      )}
    </Pressable>
  );
}
