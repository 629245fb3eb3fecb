import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const cardTheme = {
  containerStyle: ({ colors: { tokens } }: BaseTheme) => {
    const surface = viewStyle({ borderRadius: 4, backgroundColor: tokens.surface.default });
    return {
      default: surface,
      outlined: viewStyle({
        ...surface,
        borderWidth: 1,
        borderColor: tokens.border.secondary.alternate,
      }),
      elevated: viewStyle({
        ...surface,
        shadowOffset: { width: 0, height: 1 },
        shadowRadius: 3,
        shadowOpacity: 0.12,
        elevation: 4,
      }),
    };
  },
};

export const cardHeaderTheme = {
  containerStyle: viewStyle({ padding: 16, flexDirection: 'row' }),
  subtitleContainerStyle: viewStyle({ flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap' }),
  subtitleColor: ({ colors: { tokens } }: BaseTheme) => tokens.text.secondary,
  statusChipStyle: viewStyle({ marginStart: 8 }),
  iconStyle: viewStyle({ marginEnd: 16 }),
};

export const cardFooterTheme = {
  descriptionContainerStyle: viewStyle({ margin: 16 }),
  actionButtonContainerStyle: viewStyle({
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginVertical: 8,
    marginHorizontal: 16,
  }),
  actionButtonStyle: viewStyle({ marginStart: 8 }),
};
