/*
 * Styles a chat bubble with text, pictures, upload or download progress, errors and a footer. The
 * direction keys are send and received, so the sent key of textBubbleTheme finds nothing here.
 * Container styles set size and padding, and separate functions add the colours from the theme.
 * Overlays on pictures use absolute positions and zIndex, so their parent decides the area they
 * cover.
 */
import type { BaseTheme } from '../BaseTheme';
import { imageStyle, textStyle, viewStyle } from '../styleOf';

/**
 * Stretches an overlay over its whole parent. The const assertion keeps 'absolute' from widening
 * to string. Of the overlays below, centerAlignContent has zIndex 3 and so lies above mediaView
 * and progressBarView, which have 2.
 */
const cover = { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0 } as const;
/**
 * Spread into several styles, so an edit moves the content of each of them.
 */
const centered = { alignItems: 'center', justifyContent: 'center' } as const;

export const textBubbleV2Theme = {
  containerStyle: viewStyle({ paddingEnd: 52, alignItems: 'center' }),
  contentStyle: {
    send: viewStyle({ flexDirection: 'row-reverse' }),
    received: viewStyle({ flexDirection: 'row' }),
  },
  // Any type other than 'send' aligns to the start, so a misspelt type shows as a received
  // message.
  bubbleWithErrorContainerStyle: (type: string) =>
    viewStyle({ flexDirection: 'column', alignItems: type === 'send' ? 'flex-end' : 'flex-start' }),
  // The width is relative to the parent. Without fullWidth, a short message gets a bubble only as
  // wide as its text needs.
  bubbleContainerStyle: (fullWidth = false) =>
    viewStyle({
      maxWidth: '100%',
      ...(fullWidth && { width: '100%' }),
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderRadius: 4,
    }),
  // The active flag changes only send and received; dispatcher and driver look the same either
  // way. Their radius of 8 replaces the 4 of bubbleContainerStyle only if this style comes later
  // in the list.
  bubbleStyle: ({ colors: { tokens } }: BaseTheme, active = false) => ({
    send: viewStyle({
      backgroundColor: active ? tokens.surface.info.active : tokens.surface.info.alternate,
      borderRadius: 4,
    }),
    received: viewStyle({
      backgroundColor: active ? tokens.surface.active : tokens.surface.alternate,
      borderRadius: 4,
    }),
    dispatcher: viewStyle({
      backgroundColor: tokens.surface.default,
      borderWidth: 1,
      borderColor: tokens.border.secondary.alternate,
      borderRadius: 8,
    }),
    driver: viewStyle({ backgroundColor: tokens.surface.alternate, borderRadius: 8 }),
  }),
  nameStyle: textStyle({ paddingBottom: 4 }),
  // The body2 entry looks like a link, with the interactive colour and an underline, while body1
  // is ordinary text.
  messageStyle: ({ colors: { tokens } }: BaseTheme) => ({
    body1: textStyle({ color: tokens.text.primary }),
    body2: textStyle({ color: tokens.interactive.active.default, textDecorationLine: 'underline' }),
  }),
  messageColor: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.text.primary }),
  // Both states set a background and leave the text colour alone, so it can be laid over
  // messageColor.
  searchHighlight: ({ colors: { palette } }: BaseTheme, active = false) =>
    textStyle({ backgroundColor: active ? palette.findInPage.active : palette.findInPage.inactive }),
  messageContainer: viewStyle({ marginTop: 8 }),
  bubbleFooter: viewStyle({
    paddingTop: 4,
    flexDirection: 'row-reverse',
    justifyContent: 'flex-start',
    alignItems: 'center',
  }),
  timeStampStyle: ({ colors }: BaseTheme) =>
    textStyle({ color: colors.tokens.text.primary, marginStart: 8, textAlign: 'center' }),
  statusStyle: viewStyle({ marginStart: 8 }),
  // Plain colours by direction. The dispatcher and driver keys of bubbleStyle have no entry here.
  favoriteIconColor: ({ colors: { tokens } }: BaseTheme) => ({
    send: tokens.icon.info,
    received: tokens.icon.secondary,
  }),
  errorContainer: {
    send: viewStyle({ flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' }),
    received: viewStyle({ flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start' }),
  },
  errorIconColor: ({ colors }: BaseTheme) => colors.tokens.icon.error,
  // Takes the icon token for the text, so message and icon have the same colour.
  errorStyle: ({ colors }: BaseTheme) => textStyle({ marginStart: 8, color: colors.tokens.icon.error }),
  deleteContainerStyle: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({
      backgroundColor: tokens.surface.default,
      borderWidth: 1,
      borderColor: tokens.border.secondary.default,
      borderRadius: 4,
      paddingHorizontal: 16,
      paddingVertical: 8,
    }),
  deleteTextStyle: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.text.secondary }),
  singleContainerStyle: viewStyle({ marginTop: 8 }),
  singleImageStyle: {
    LANDSCAPE: imageStyle({ width: 244, height: 186 }),
    PORTRAIT: imageStyle({ width: 186, height: 244 }),
  },
  // Has the size of a PORTRAIT picture, 186 by 244. Replacing it with such a picture keeps the
  // layout still, while a LANDSCAPE one, 244 by 186, changes the height of the bubble.
  refreshContainerStyle: ({ colors }: BaseTheme) =>
    viewStyle({ width: 186, height: 244, backgroundColor: colors.tokens.surface.neutral.alternate }),
  imageParentView: viewStyle(centered),
  // Two pictures side by side are wider than the bubble on the narrowest phone.
  mediaParentView: viewStyle({ ...centered, flexShrink: 1 }),
  progressBarView: viewStyle({ position: 'absolute', width: 80, height: 80, ...centered, zIndex: 2 }),
  multipleContainerStyle: viewStyle({ flexDirection: 'row', marginTop: 8, ...centered }),
  multipleImageStyle: imageStyle({ width: 120, maxWidth: '100%', height: 120 }),
  imageContainerStyle: viewStyle({ marginStart: 8 }),
  // Behind a picture with multipleImageBackground, whose opacity is 0.7, this colour shows
  // through.
  imageMoreBackground: ({ colors }: BaseTheme) =>
    viewStyle({ backgroundColor: colors.palette.background.backdrop }),
  multipleImageBackground: imageStyle({ opacity: 0.7 }),
  imageCountStyle: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.text.contrast }),
  centerAlignContent: viewStyle({ ...cover, ...centered, zIndex: 3 }),
  mediaView: viewStyle({ ...cover, ...centered, zIndex: 2 }),
  // Its text colour is the same token that refreshIconStyle returns, so the two should change
  // together.
  refreshButtonStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({
      backgroundColor: tokens.background.primary,
      color: tokens.icon.primary,
      boxShadow: '0 1px 4px rgba(0, 0, 0, 0.4)',
    }),
  // Returns a colour, unlike replyIconStyle, which is a real style.
  refreshIconStyle: ({ colors }: BaseTheme) => colors.tokens.icon.primary,
  replyContainerStyle: viewStyle(centered),
  replyIconStyle: viewStyle({ width: 16, height: 16 }),
};
