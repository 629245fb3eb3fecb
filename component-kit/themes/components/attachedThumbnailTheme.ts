/*
 * Styles for a titled list of thumbnails, which either stays in one row or wraps. `wrapThumbnails`
 * is off by default and should be the same for all entries that take it.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const attachedThumbnailTheme = {
  // Wrapped thumbnails get no background and no start padding.
  containerStyle: ({ colors }: BaseTheme, wrapThumbnails = false) =>
    viewStyle({
      ...(wrapThumbnails
        ? { paddingStart: 0 }
        : { backgroundColor: colors.palette.background.default, paddingStart: 16 }),
      paddingTop: 4,
      paddingBottom: 8,
    }),
  // An empty `type` keeps the title at the start, and any other text spreads the children to both
  // ends.
  titleContainerStyle: (type: string, wrapThumbnails = false) =>
    viewStyle({
      flexDirection: 'row',
      marginEnd: 16,
      marginBottom: wrapThumbnails ? 16 : 4,
      justifyContent: type ? 'space-between' : 'flex-start',
    }),
  labelStyle: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.text.secondary, flex: 1 }),
  thumbnailContainerStyle: viewStyle({ flexDirection: 'row' }),
  thumbnailScrollStyle: (wrapThumbnails = false) =>
    viewStyle({ flexDirection: 'row', flexWrap: wrapThumbnails ? 'wrap' : 'nowrap' }),
  iconButtonStyle: viewStyle({ width: 56, height: 56, borderRadius: 4 }),
};
