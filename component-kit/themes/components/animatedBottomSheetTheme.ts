/*
 * Styles for a bottom sheet and the different contents it can show. Some entries take a variant
 * name and adjust their spacing to it, some take the theme for its colours, and the rest are
 * fixed. The four checks at the top compare the name exactly, so an absent or unknown variant gets
 * the last value of each choice.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

const isAdvanced = (variant?: string) => variant === 'BSWithAdvancedCircularProgress';
const isDescription = (variant?: string) => variant === 'BSWithDescriptionCircularProgress';
const isPattern = (variant?: string) => variant === 'PatternBottomSheet';
const isThumbnail = (variant?: string) => variant === 'thumbnail';

export const animatedBottomSheetTheme = {
  pageBackground: viewStyle({ flex: 1 }),
  // The advanced variant moves its inset of 16 from the padding to the margin, so its content
  // starts as far in as by default. The description variant starts at 10. Only thumbnails get 16
  // instead of 10 at the top.
  headerStyle: (variant?: string) =>
    viewStyle({
      flexDirection: 'row',
      justifyContent: 'space-between',
      paddingStart: isAdvanced(variant) ? 0 : isDescription(variant) ? 10 : 16,
      paddingTop: isThumbnail(variant) ? 16 : 10,
      marginStart: isAdvanced(variant) ? 16 : 0,
    }),
  closeButtonContainerStyle: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({ borderWidth: 1, borderColor: tokens.border.secondary.default, marginEnd: 16 }),
  closeButtonColor: ({ colors: { tokens } }: BaseTheme) => tokens.icon.primary,
  headerTextStyle: viewStyle({ flexDirection: 'row' }),
  // The theme comes first and the variant second, unlike the entries that take only a variant.
  titleStyle: ({ colors: { palette } }: BaseTheme, variant?: string) =>
    textStyle({
      marginTop: isPattern(variant) ? 8 : 4,
      marginStart: isDescription(variant) ? 12 : 0,
      color: palette.text.primary,
    }),
  subTextStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ marginTop: 4, color: tokens.text.secondary }),
  actionStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ color: tokens.primaryAction.default, marginEnd: 24, fontSize: 14 }),
  thumbnailIconStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ marginBottom: 16, color: tokens.icon.secondary }),
  thumbnailItemStyle: viewStyle({
    width: 104,
    height: 76,
    marginTop: 16,
    paddingTop: 12,
    paddingBottom: 16,
    alignItems: 'center',
    justifyContent: 'center',
  }),
  // The pattern variant has 8 on both sides. Any other has 28 at the end and nothing at the start.
  containerStyle: (variant?: string) =>
    viewStyle(isPattern(variant) ? { paddingHorizontal: 8 } : { paddingEnd: 28 }),
  listItem: viewStyle({ height: 56 }),
  // This and the next entry give plain colours, not style objects.
  primaryTextColor: ({ colors: { palette } }: BaseTheme) => palette.text.primary,
  secondaryTextColor: ({ colors: { tokens } }: BaseTheme) => tokens.text.error,
  panel: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({ height: '100%', backgroundColor: tokens.surface.default }),
  // Rounds just the upper corners and shares the surface colour of `panel`, so the two look like
  // one area.
  header: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({
      alignItems: 'center',
      borderTopLeftRadius: 16,
      borderTopRightRadius: 16,
      backgroundColor: tokens.surface.default,
    }),
  // A bar 40 wide and 4 high. `header` centres its children, so the bar needs no alignment of its
  // own.
  panelHandle: ({ colors: { tokens } }: BaseTheme) =>
    viewStyle({
      width: 40,
      height: 4,
      borderRadius: 4,
      backgroundColor: tokens.surface.neutral.alternate,
      marginBottom: 8,
    }),
  iconStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ marginStart: 8, color: tokens.icon.secondary }),
  titleIconStyle: viewStyle({ borderWidth: 1, borderRadius: 16 }),
  editViewStyle: viewStyle({ justifyContent: 'center' }),
  // Thumbnails get side paddings of 16 and no top margin. For other variants it is the reverse: a
  // top margin of 16 and no side paddings.
  flatListStyle: (variant?: string) =>
    viewStyle({
      alignSelf: 'center',
      flex: 1,
      paddingBottom: 16,
      marginTop: isThumbnail(variant) ? 0 : 16,
      paddingHorizontal: isThumbnail(variant) ? 16 : 0,
    }),
  footerStyle: viewStyle({ flexDirection: 'row-reverse', paddingVertical: 8, paddingHorizontal: 16 }),
  timeViewStyle: viewStyle({ paddingTop: 8, paddingStart: 16, flexGrow: 1 }),
  // Two variants share the margin of 16, and all others get 20.
  detailView: (variant?: string) =>
    viewStyle({ marginHorizontal: isAdvanced(variant) || isDescription(variant) ? 16 : 20 }),
  progressTitleStyle: ({ colors: { palette } }: BaseTheme) =>
    textStyle({ color: palette.text.secondary, paddingTop: 16 }),
  // The description variant has 8 at each side, others 16. The bottom padding of 28 is the same
  // for all.
  descriptionStyle: (variant?: string) =>
    viewStyle({ flex: 1, paddingHorizontal: isDescription(variant) ? 8 : 16, paddingBottom: 28 }),
  progressSubTextStyle: textStyle({ paddingTop: 4 }),
  dividerStyle: viewStyle({ paddingTop: 16 }),
  cardsView: viewStyle({ flexDirection: 'row', marginTop: 20 }),
  bottomRow: viewStyle({
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 52,
    alignItems: 'flex-end',
  }),
  buttonContainerStyle: viewStyle({ paddingVertical: 8, paddingEnd: 8 }),
  circularProgressContainer: viewStyle({
    position: 'absolute',
    top: 16,
    end: 16,
    alignItems: 'center',
    justifyContent: 'center',
  }),
  cardStyles: viewStyle({ padding: 18, justifyContent: 'space-between', marginHorizontal: 4 }),
  doubleCardtimer: viewStyle({ marginHorizontal: 8 }),
  doubleCardText: textStyle({ marginStart: 20, marginTop: 8 }),
  customTextStyle: ({ colors: { tokens } }: BaseTheme) =>
    textStyle({ margin: 16, paddingStart: 8, color: tokens.primaryAction.default }),
  textView: viewStyle({ flexDirection: 'row', height: 120, alignItems: 'center', paddingTop: 24 }),
  text: textStyle({ width: 160, marginStart: 16 }),
};
