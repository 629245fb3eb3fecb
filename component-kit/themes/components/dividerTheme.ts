import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const dividerTheme = {
  style: (color: string) => viewStyle({ height: 1, alignSelf: 'stretch', backgroundColor: color }),
  dashGap: 4,
  dashLength: 2,
  dashThickness: 2,
  dashStyle: viewStyle({ borderRadius: 100, overflow: 'hidden' }),
  subHeaderForDivider: viewStyle({ flexDirection: 'row' }),
  iconStyle: viewStyle({ paddingEnd: 8 }),
  subHeaderInput: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.text.secondary }),
};
