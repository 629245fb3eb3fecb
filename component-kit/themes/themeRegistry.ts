/*
 * Gathers the style tables of the components in one object, from which the themes are made. Each
 * key is a getter returning a module constant, so repeated reads of `theme.Button` give the same
 * object, and a change made to it would show in each theme that shares it. `lightTheme` copies the
 * property descriptors and then assigns `colors`; the getters do not use `this`, so they work on
 * the copy as well. The `Theme` type is derived from the object, so a new key appears in it by
 * itself.
 */
import type { ThemeColors } from './BaseTheme';
import { alertTheme } from './components/alertTheme';
import { animatedBottomSheetTheme } from './components/animatedBottomSheetTheme';
import { appBarTheme } from './components/appBarTheme';
import { attachedThumbnailTheme } from './components/attachedThumbnailTheme';
import { attachmentPreviewTheme } from './components/attachmentPreviewTheme';
import { autoLinkBaseTheme } from './components/autoLinkBaseTheme';
import { avatarTheme } from './components/avatarTheme';
import { badgeTheme } from './components/badgeTheme';
import { bottomNavigationActionTheme, bottomNavigationTheme } from './components/bottomNavigationThemes';
import { bottomSheetTheme } from './components/bottomSheetTheme';
import { buttonTheme } from './components/buttonTheme';
import {
  calendarBaseTheme,
  calendarDayTheme,
  calendarV2BaseTheme,
  dateRangePickerTheme,
} from './components/calendarThemes';
import { cardFooterTheme, cardHeaderTheme, cardTheme } from './components/cardThemes';
import { checkBoxTheme } from './components/checkBoxTheme';
import { chipTheme } from './components/chipTheme';
import { circularProgressTheme } from './components/circularProgressTheme';
import { clusterMarkerTheme } from './components/clusterMarkerTheme';
import { dialogActionsTheme, dialogTheme, dialogTitleTheme } from './components/dialogThemes';
import { dividerTheme } from './components/dividerTheme';
import { emptyStateTheme } from './components/emptyStateTheme';
import { fabTheme } from './components/fabTheme';
import { iconButtonTheme } from './components/iconButtonTheme';
import { iconTheme } from './components/iconTheme';
import { labelCircularProgressTheme } from './components/labelCircularProgressTheme';
import { linkTheme, viewLinkTheme } from './components/linkThemes';
import { listItemActionTheme } from './components/listItemActionTheme';
import { listItemAdvancedTheme } from './components/listItemAdvancedTheme';
import { listItemAssetTheme } from './components/listItemAssetTheme';
import {
  listItemButtonGroupTheme,
  listItemCheckBoxTheme,
  listItemChevronTheme,
  listItemContentTheme,
  listItemInputTheme,
  listItemSubtitleTheme,
  listItemTheme,
  listItemTitleTheme,
} from './components/listItemThemes';
import { markerTheme } from './components/markerTheme';
import { menuItemTheme, menuTheme } from './components/menuThemes';
import { messageStatusBaseTheme } from './components/messageStatusBaseTheme';
import { pageHeaderTheme } from './components/pageHeaderTheme';
import { paperTheme } from './components/paperTheme';
import { PdfPreviewerTheme, ProtectedPdfPreviewTheme } from './components/pdfThemes';
import {
  backdropTheme,
  buttonGroupTheme,
  imageTheme,
  pricingTheme,
  ratingTheme,
  searchBarTheme,
  sliderTheme,
  socialIconTheme,
  tileTheme,
  tooltipTheme,
} from './components/plainThemes';
import { progressTimerTheme } from './components/progressTimerTheme';
import { radioTheme } from './components/radioTheme';
import { replyTextBubbleTheme } from './components/replyTextBubbleTheme';
import { scrollDownTheme } from './components/scrollDownTheme';
import { selectTheme } from './components/selectTheme';
import { sheetTheme } from './components/sheetTheme';
import { snackbarTheme } from './components/snackbarTheme';
import { switchTheme } from './components/switchTheme';
import { tabsTheme } from './components/tabsTheme';
import { tagTheme } from './components/tagTheme';
import { textBubbleTheme } from './components/textBubbleTheme';
import { textBubbleV2Theme } from './components/textBubbleV2Theme';
import { textFieldTheme } from './components/textFieldTheme';
import { thumbnailTheme } from './components/thumbnailTheme';
import { timerAnimationTheme } from './components/timerAnimationTheme';
import { typographyTheme } from './components/typographyTheme';

/** The theme of each component by its name. Getters, because a first screen needs only a few of them. */
export const themeRegistry = {
  // The keys have no setters, so assigning to one throws in a module. A key named `colors` must
  // not be added here: `Object.assign` in `lightTheme` would then fail on it.
  get typography() {
    return typographyTheme;
  },
  // The contrast test takes the variant names from `titleStyle(theme)` and looks them up in
  // `variantStyle(theme)`, so both have to use the same names; a title without a match is measured
  // on the page.
  get Button() {
    return buttonTheme;
  },
  get ButtonGroup() {
    return buttonGroupTheme;
  },
  get IconButton() {
    return iconButtonTheme;
  },
  // The `backgroundColor` of a look takes the pressed state. The contrast test lays the pressed
  // colour over the unpressed one, so it may be transparent.
  get Fab() {
    return fabTheme;
  },
  get Link() {
    return linkTheme;
  },
  get ViewLink() {
    return viewLinkTheme;
  },
  // Key and constant have different names here, as with `Input`, `SideSheet` and `Header`. Callers
  // read the key, so renaming the constant does not touch them, but renaming the key does.
  get Overlay() {
    return backdropTheme;
  },
  get Dialog() {
    return dialogTheme;
  },
  get Menu() {
    return menuTheme;
  },
  get Paper() {
    return paperTheme;
  },
  get Image() {
    return imageTheme;
  },
  get Tooltip() {
    return tooltipTheme;
  },
  // Separate from `TextBubble`, and the contrast test reads both: this one for message bodies,
  // deleted and failed messages, the other for links, times and states.
  get TextBubbleV2() {
    return textBubbleV2Theme;
  },
  // The contrast test measures these icon colours on the `send` bubble of `TextBubbleV2` alone.
  get MessageStatus() {
    return messageStatusBaseTheme;
  },
  get ReplyTextBubble() {
    return replyTextBubbleTheme;
  },
  // The suffix is part of the key, as in `ProgressTimerTheme` and `TimerAnimationTheme`; the other
  // keys go without it.
  get AutoLinkTheme() {
    return autoLinkBaseTheme;
  },
  get ProtectedPdfPreview() {
    return ProtectedPdfPreviewTheme;
  },
  get PdfPreviewer() {
    return PdfPreviewerTheme;
  },
  get AttachedThumbnail() {
    return attachedThumbnailTheme;
  },
  get AttachmentPreview() {
    return attachmentPreviewTheme;
  },
  get Icon() {
    return iconTheme;
  },
  get Marker() {
    return markerTheme;
  },
  get ClusterMarker() {
    return clusterMarkerTheme;
  },
  get ProgressTimerTheme() {
    return progressTimerTheme;
  },
  get TimerAnimationTheme() {
    return timerAnimationTheme;
  },
  get Tile() {
    return tileTheme;
  },
  // The contrast test also sets the subtitle of `ListItemAsset` on the selected ground of this
  // table, so a change to `containerStyleSelected` touches both.
  get ListItem() {
    return listItemTheme;
  },
  get ListItemAction() {
    return listItemActionTheme;
  },
  get ListItemAdvanced() {
    return listItemAdvancedTheme;
  },
  get ListItemAsset() {
    return listItemAssetTheme;
  },
  get ListItemButtonGroup() {
    return listItemButtonGroupTheme;
  },
  get ListItemCheckBox() {
    return listItemCheckBoxTheme;
  },
  get ListItemChevron() {
    return listItemChevronTheme;
  },
  get ListItemContent() {
    return listItemContentTheme;
  },
  get ListItemInput() {
    return listItemInputTheme;
  },
  get ListItemSubtitle() {
    return listItemSubtitleTheme;
  },
  get ListItemTitle() {
    return listItemTitleTheme;
  },
  get CardHeader() {
    return cardHeaderTheme;
  },
  get BottomSheet() {
    return bottomSheetTheme;
  },
  get MenuItem() {
    return menuItemTheme;
  },
  get SideSheet() {
    return sheetTheme;
  },
  // A single ink, `textColor(theme).info`, is tested on each ground from
  // `containerBackgroundColor(theme)`, so a new ground for one state has to suit that shared ink.
  get Alert() {
    return alertTheme;
  },
  get DialogActions() {
    return dialogActionsTheme;
  },
  get DialogTitle() {
    return dialogTitleTheme;
  },
  get Snackbar() {
    return snackbarTheme;
  },
  get EmptyState() {
    return emptyStateTheme;
  },
  get Chip() {
    return chipTheme;
  },
  // Here `colors` is a table whose looks are functions of the theme, as with `Chip`; in `Fab` and
  // `IconButton`, `colors` itself is the function.
  get Tag() {
    return tagTheme;
  },
  get Divider() {
    return dividerTheme;
  },
  get CheckBox() {
    return checkBoxTheme;
  },
  get Input() {
    return textFieldTheme;
  },
  get Select() {
    return selectTheme;
  },
  // Comes from the same module as `Calendar`, `CalendarDay` and `CalendarV2`, though the keys lie
  // apart in this object.
  get DateRangePicker() {
    return dateRangePickerTheme;
  },
  get CalendarV2() {
    return calendarV2BaseTheme;
  },
  get PageHeader() {
    return pageHeaderTheme;
  },
  get PricingCard() {
    return pricingTheme;
  },
  get ScrollDown() {
    return scrollDownTheme;
  },
  // Holds the app bar styles; `PageHeader` has a table of its own.
  get Header() {
    return appBarTheme;
  },
  get BottomNavigation() {
    return bottomNavigationTheme;
  },
  get BottomNavigationAction() {
    return bottomNavigationActionTheme;
  },
  get Tabs() {
    return tabsTheme;
  },
  get AnimatedBottomSheet() {
    return animatedBottomSheetTheme;
  },
  get Card() {
    return cardTheme;
  },
  get CardFooter() {
    return cardFooterTheme;
  },
  get Switch() {
    return switchTheme;
  },
  get Radio() {
    return radioTheme;
  },
  get Slider() {
    return sliderTheme;
  },
  get Rating() {
    return ratingTheme;
  },
  get SearchBar() {
    return searchBarTheme;
  },
  get SocialIcon() {
    return socialIconTheme;
  },
  get CircularProgress() {
    return circularProgressTheme;
  },
  get LabelCircularProgress() {
    return labelCircularProgressTheme;
  },
  get Avatar() {
    return avatarTheme;
  },
  // The contrast test sets `tokens.text.contrast` on each ground that `badgeStyle(theme)` returns.
  get Badge() {
    return badgeTheme;
  },
  get Thumbnail() {
    return thumbnailTheme;
  },
  get Calendar() {
    return calendarBaseTheme;
  },
  // A chosen day passes `true` as the second argument of `label`, and that ink is tested on
  // `selectedDayBackground`; without it the ink is tested on `dayInPeriod`.
  get CalendarDay() {
    return calendarDayTheme;
  },
  get TextBubble() {
    return textBubbleTheme;
  },
};

/** The themes of all components, and the colours. */
export type Theme = typeof themeRegistry & { colors: ThemeColors };
