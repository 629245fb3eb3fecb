/*
 * Styles a PDF preview with a file name bar, and the centred panel with an icon, a text and a
 * button title for a protected PDF. Colours come from the theme through functions, and the rest is
 * fixed.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const PdfPreviewerTheme = {
  // The inner view fills the preview box, so the flag changes only the height of that box: 184
  // when protected, 160 otherwise.
  container: (isProtected: boolean) => ({
    preview: viewStyle({
      width: '100%',
      maxWidth: 188,
      height: isProtected ? 184 : 160,
      justifyContent: 'center',
    }),
    view: viewStyle({ width: '100%', height: '100%' }),
  }),
  fileNameContainer: viewStyle({
    flex: 1,
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderBottomLeftRadius: 3,
    borderBottomRightRadius: 3,
  }),
  // The caller picks a key. The normal style is empty, so it leaves the background of the bar as
  // it was.
  fileNameContainerBg: ({ colors }: BaseTheme) => ({
    protected: viewStyle({ backgroundColor: colors.tokens.background.secondary }),
    normal: viewStyle({}),
  }),
  fileIcon: textStyle({ marginEnd: 2 }),
  fileName: viewStyle({ flexShrink: 1 }),
  text: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.text.primary }),
};

export const ProtectedPdfPreviewTheme = {
  container: ({ colors }: BaseTheme) =>
    viewStyle({
      flex: 1,
      flexDirection: 'column',
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.tokens.surface.neutral.alternate,
      padding: 20,
      minHeight: 120,
      minWidth: 120,
    }),
  iconWrapper: viewStyle({ alignItems: 'center', marginBottom: 12 }),
  // Returns a bare colour, while info and buttonTitle return text styles, so the result can't be
  // used as a style.
  lockIcon: ({ colors }: BaseTheme) => colors.palette.text.secondary,
  info: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.text.primary }),
  buttonTitle: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.primaryAction.hover }),
};
