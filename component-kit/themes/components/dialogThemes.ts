import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const dialogTheme = {
  containerStyle: viewStyle({ width: '90%', padding: 0, borderRadius: 8, overflow: 'hidden' }),
};

export const dialogTitleTheme = {
  closeIconStyle: viewStyle({ backgroundColor: 'transparent' }),
  contentColor: ({ colors: { palette } }: BaseTheme) => palette.primary.main,
};

export const dialogActionsTheme = {
  containerStyle: viewStyle({ flexDirection: 'row-reverse', flexWrap: 'wrap', padding: 8 }),
  actionStyle: viewStyle({ marginStart: 8 }),
  altActionStyle: viewStyle({ marginTop: 8 }),
};
