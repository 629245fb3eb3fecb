import { Pressable } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { LinkProps } from '../types/LinkProps';
import { elementNames } from '../utils/elementNames';
import { TouchArea } from './TouchArea';
import { Typography } from './Typography';
import { touchMargin } from './touchMargin';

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
