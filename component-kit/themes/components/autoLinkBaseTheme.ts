import type { BaseTheme } from '../BaseTheme';
import { imageStyle, textStyle, viewStyle } from '../styleOf';

const startPadding: Readonly<Record<string, number>> = { text: 0, file: 24 };

const bubble = (backgroundColor: string, borderColor: string) =>
  viewStyle({
    backgroundColor,
    borderWidth: 1,
    borderColor,
    borderRadius: 8,
    padding: 8,
    alignItems: 'flex-start',
  });

/** The text, pictures and files of a quoted message. */
export const autoLinkBaseTheme = {
  autoLinkContainer: viewStyle({ paddingTop: 4, alignItems: 'flex-start', marginEnd: 20 }),
  messageStyle: ({ colors: { palette } }: BaseTheme) => ({
    body2: textStyle({ color: palette.text.secondary, textDecorationLine: 'underline' }),
    body3: textStyle({ color: palette.text.secondary }),
  }),
  bubbleStyle: ({ colors: { tokens } }: BaseTheme) => ({
    dispatcher: bubble(tokens.surface.default, tokens.border.secondary.alternate),
    driver: bubble(tokens.surface.alternate, tokens.surface.alternate),
  }),
  linkContainerStyle: (messageType = '') => textStyle({ paddingStart: startPadding[messageType] ?? 32 }),
  previewContainerStyle: viewStyle({ flexDirection: 'row', alignItems: 'flex-start', paddingBottom: 2 }),
  imageStyle: imageStyle({ width: 20, height: 20, marginEnd: 8, marginBottom: 2, borderRadius: 2.5 }),
  fileStyle: textStyle({ marginStart: -2 }),
  textUnderlineStyle: textStyle({
    textDecorationLine: 'underline',
    marginStart: 4,
    textAlign: 'center',
    paddingTop: 2,
  }),
};
