/*
 * Styles a chat bubble with its icons, status, attachments and search highlights. Direction is
 * chosen by the keys sent and received, which the caller must use alike for the row, the bubble
 * and the action icon. The shape comes from bubbleContainerStyle, and bubbleStyle adds the colour
 * and the corner for the direction.
 */
import type { BaseTheme } from '../BaseTheme';
import { Fonts } from '../Fonts';
import { imageStyle, textStyle, viewStyle } from '../styleOf';

/**
 * One object shared by the favourite and reply icons, so an edit here changes both.
 */
const transparent = viewStyle({ backgroundColor: 'transparent' });
/**
 * Returns a colour, not a style. The three icon colours below are this same function.
 */
const iconColor = ({ colors }: BaseTheme) => colors.palette.text.secondary;

export const textBubbleTheme = {
  containerStyle: {
    sent: viewStyle({ flexDirection: 'row-reverse' }),
    received: viewStyle({ flexDirection: 'row' }),
  },
  // A bubble grows with its content up to 80%, or is fixed at 80% with fullWidth. The specific
  // paddings win over the general one: 8 at the start, 16 at the end, 4 above and below.
  bubbleContainerStyle: (fullWidth = false) =>
    viewStyle({
      maxWidth: '80%',
      ...(fullWidth && { width: '80%' }),
      padding: 8,
      paddingEnd: 16,
      paddingVertical: 4,
      borderRadius: 10,
    }),
  // Has to come after bubbleContainerStyle in a style list, so that the zero radius squares off
  // one top corner of the 10. That corner is at the end for sent and at the start for received.
  bubbleStyle: ({ colors: { palette } }: BaseTheme) => ({
    sent: viewStyle({ backgroundColor: palette.secondary.active, borderTopEndRadius: 0, marginStart: 7 }),
    received: viewStyle({ backgroundColor: palette.action.selected, borderTopStartRadius: 0, marginEnd: 7 }),
  }),
  addresseeStyle: ({ colors }: BaseTheme) =>
    textStyle({ color: colors.palette.text.primary, marginBottom: 4 }),
  messageColor: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.text.primary }),
  navigationLinkStyle: ({ colors }: BaseTheme) => textStyle({ color: colors.tokens.primaryAction.hover }),
  bottomIcons: viewStyle({ flexDirection: 'row', paddingTop: 8, justifyContent: 'space-between' }),
  bottomLeftIcons: viewStyle({ flexDirection: 'row' }),
  favoriteIconStyle: transparent,
  replyIconStyle: transparent,
  favoriteIconColor: iconColor,
  replyIconColor: iconColor,
  actionIconColor: iconColor,
  timeStampStyle: ({ colors }: BaseTheme) =>
    textStyle({ alignSelf: 'flex-end', color: colors.palette.text.primary }),
  // Repeats the backgrounds of bubbleStyle, so the icon blends into its bubble. Change both
  // together.
  actionIconStyle: ({ colors: { palette } }: BaseTheme) => ({
    sent: viewStyle({ backgroundColor: palette.secondary.active }),
    received: viewStyle({ backgroundColor: palette.action.selected }),
  }),
  statusStyle: viewStyle({ flexDirection: 'row-reverse' }),
  statusTextStyle: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.text.primary }),
  // Only two statuses have a colour here, so a lookup with another status gives undefined.
  statusIconColor: ({ colors: { palette } }: BaseTheme) => ({
    Delivered: palette.text.secondary,
    Read: palette.primary.main,
  }),
  attachmentContainerStyle: viewStyle({ flexDirection: 'row', marginBottom: 4 }),
  documentTypeStyle: ({ colors }: BaseTheme) =>
    textStyle({ color: colors.palette.text.primary, marginVertical: 4 }),
  attachmentStyle: imageStyle({ width: 56, height: 56, marginEnd: 4, borderRadius: 2 }),
  multipleAttachment: imageStyle({ opacity: 0.4 }),
  // Same size and corner radius as attachmentStyle, so it covers one thumbnail exactly.
  badgeContainerStyle: ({ colors }: BaseTheme) =>
    viewStyle({
      width: 56,
      height: 56,
      backgroundColor: colors.palette.action.active,
      borderRadius: 2,
      alignItems: 'center',
      justifyContent: 'center',
    }),
  // The minimum width keeps short counts from shrinking the badge, while longer ones can widen it.
  badgeStyle: ({ colors }: BaseTheme) =>
    viewStyle({ backgroundColor: colors.palette.divider, height: 20, minWidth: 28, margin: 0, padding: 0 }),
  badgeTextStyle: ({ colors }: BaseTheme) =>
    textStyle({ color: colors.palette.text.primary, fontSize: 12, fontFamily: Fonts.noto_semiBold }),
  // Highlights every match by default, and the current one in the active colour.
  searchHighlight: ({ colors: { palette } }: BaseTheme, current = false) =>
    textStyle({ backgroundColor: current ? palette.findInPage.active : palette.findInPage.inactive }),
};
