/*
 * Styles a quoted message, both as a draft with a close icon beside it and as part of a bubble.
 * The colours of the quote depend on whether a dispatcher or a driver wrote it.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const replyTextBubbleTheme = {
  // The negative margin cancels a parent's horizontal padding of 16, so the background reaches the
  // edges. The margin of 16 in draftContainer then brings the content back in line.
  container: ({ colors }: BaseTheme) =>
    viewStyle({ backgroundColor: colors.tokens.background.primary, marginHorizontal: -16 }),
  draftContainer: () => viewStyle({ flexDirection: 'row', marginHorizontal: 16, marginVertical: 8 }),
  // A draft takes 0.7 of the row and leaves 0.3 for closeIconContainer, so change the two
  // together.
  containerStyle: (isReplyDraft: boolean) => viewStyle({ flex: isReplyDraft ? 0.7 : 1 }),
  closeIconContainer: viewStyle({ flex: 0.3, alignItems: 'flex-end', justifyContent: 'center' }),
  closeIconStyle: ({ colors }: BaseTheme) =>
    textStyle({ padding: 8, color: colors.tokens.primaryAction.default }),
  userView: viewStyle({ flexDirection: 'row' }),
  driverIconStyle: viewStyle({ paddingTop: 2, paddingEnd: 2 }),
  // The more specific borderStartWidth overrides borderWidth, which makes a thick bar on the
  // leading edge.
  replyContainerStyle: ({ colors }: BaseTheme) =>
    viewStyle({
      borderWidth: 1,
      borderColor: colors.tokens.border.primary.default,
      borderStartWidth: 4,
      borderRadius: 4,
      marginBottom: 8,
    }),
  replyBubbleStyle: ({ colors }: BaseTheme) => ({
    dispatcher: viewStyle({ backgroundColor: colors.tokens.surface.default }),
    driver: viewStyle({ backgroundColor: 'transparent' }),
  }),
  previewStyle: viewStyle({ padding: 12 }),
  previewTextStyle: viewStyle({ borderColor: 'transparent', padding: 0 }),
};
