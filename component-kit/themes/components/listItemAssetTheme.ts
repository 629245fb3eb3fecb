import type { BaseTheme } from '../BaseTheme';
import { Fonts } from '../Fonts';
import { textStyle, viewStyle } from '../styleOf';

export const listItemAssetTheme = {
  containerStyle: viewStyle({
    width: '100%',
    padding: 16,
    flexDirection: 'row',
    justifyContent: 'space-between',
  }),
  viewStyle: viewStyle({ flex: 1 }),
  iconContainer: viewStyle({ marginEnd: 16 }),
  subtitleContainer: viewStyle({ flexDirection: 'row', alignItems: 'center', marginBottom: 7, flexGrow: 1 }),
  titleStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({ marginBottom: 7.5, color: palette.text.primary, fontFamily: Fonts.noto_bold }),
  subtitleStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({ color: palette.text.secondary, paddingEnd: 4 }),
  infoContainer: viewStyle({ flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start' }),
  infoIconContainer: viewStyle({ marginEnd: 2 }),
  infoStyle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.text.secondary }),
  infoDividerStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({ color: palette.text.primary, marginHorizontal: 4 }),
};
