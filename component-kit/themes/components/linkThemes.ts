import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const linkTheme = {
  linkColor: ({ colors: { tokens } }: BaseTheme, pressed = false, disabled = false): string => {
    if (disabled) return tokens.text.disabled;
    return pressed ? tokens.primaryAction.active : tokens.primaryAction.default;
  },
  linkTypeStyle: {
    default: textStyle({ textDecorationLine: 'underline' }),
    alternate: textStyle({ textDecorationLine: 'none' }),
  },
};

/** A row of links with icons. */
export const viewLinkTheme = {
  containerStyle: (index: number) => viewStyle({ marginTop: index === 0 ? 0 : 4, marginBottom: 4 }),
  linkStyle: viewStyle({ flexDirection: 'row', alignItems: 'center', padding: 8 }),
  contentColor: ({ colors }: BaseTheme) => colors.tokens.primaryAction.hover,
  iconStyle: viewStyle({ marginEnd: 8 }),
};
