import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

/** A row of links, each with an icon before it. */
export const viewLinkTheme = {
  containerStyle: (index: number) => viewStyle({ marginTop: index === 0 ? 0 : 4, marginBottom: 4 }),
  linkStyle: viewStyle({ flexDirection: 'row', alignItems: 'center', padding: 8 }),
  contentColor: ({ colors }: BaseTheme) => colors.tokens.primaryAction.hover,
  iconStyle: viewStyle({ marginEnd: 8 }),
};
