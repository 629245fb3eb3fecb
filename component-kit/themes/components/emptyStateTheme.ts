import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

type StateColor = 'error' | 'warning' | 'success' | 'info';

export const emptyStateTheme = {
  containerStyle: viewStyle({ alignItems: 'center' }),
  iconStyle: viewStyle({
    width: 96,
    height: 96,
    borderRadius: 48,
    alignItems: 'center',
    justifyContent: 'center',
  }),
  colors: ({ colors: { tokens } }: BaseTheme, color: StateColor) =>
    viewStyle({ backgroundColor: tokens.surface[color]?.alternate }),
  iconColor: ({ colors: { tokens } }: BaseTheme, color: StateColor) =>
    color === 'warning' ? tokens.decorative.brown : tokens.icon[color],
  titleStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ color: tokens.text.primary, textAlign: 'center' }),
  titleMarginStyle: textStyle({ marginTop: 24 }),
  subtitleStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ color: tokens.text.secondary, textAlign: 'center' }),
  subtitleMarginStyle: textStyle({ marginTop: 4 }),
  actionButtonContainerStyle: viewStyle({ flexDirection: 'row', marginTop: 24 }),
  altActionStyle: viewStyle({ marginEnd: 8 }),
  altActionTitleStyle: ({ colors: { tokens } }: BaseTheme) => textStyle({ color: tokens.text.primary }),
};
