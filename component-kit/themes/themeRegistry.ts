import { alertTheme } from './alertTheme';
import { animatedBottomSheetTheme } from './animatedBottomSheetTheme';
import { appBarTheme } from './appBarTheme';
import { attachedThumbnailTheme } from './attachedThumbnailTheme';
import { attachmentPreviewTheme } from './attachmentPreviewTheme';
import { autoLinkBaseTheme } from './autoLinkBaseTheme';
import { avatarTheme } from './avatarTheme';
import { backdropTheme } from './backdropTheme';
import { badgeTheme } from './badgeTheme';
import { bottomNavigationActionTheme } from './bottomNavigationActionTheme';
import { bottomNavigationTheme } from './bottomNavigationTheme';
import { bottomSheetTheme } from './bottomSheetTheme';
import { buttonGroupTheme } from './buttonGroupTheme';
import { buttonTheme } from './buttonTheme';
import { calendarBaseTheme } from './calendarBaseTheme';
import { calendarDayTheme } from './calendarDayTheme';
import { calendarV2BaseTheme } from './calendarV2BaseTheme';
import { cardFooterTheme } from './cardFooterTheme';
import { cardHeaderTheme } from './cardHeaderTheme';
import { cardTheme } from './cardTheme';
import { checkBoxTheme } from './checkBoxTheme';
import { chipTheme } from './chipTheme';
import { circularProgressTheme } from './circularProgressTheme';
import { clusterMarkerTheme } from './clusterMarkerTheme';
import { dateRangePickerTheme } from './dateRangePickerTheme';
import { dialogActionsTheme } from './dialogActionsTheme';
import { dialogTheme } from './dialogTheme';
import { dialogTitleTheme } from './dialogTitleTheme';
import { dividerTheme } from './dividerTheme';
import { emptyStateTheme } from './emptyStateTheme';
import { fabTheme } from './fabTheme';
import { iconButtonTheme } from './iconButtonTheme';
import { iconTheme } from './iconTheme';
import { imageTheme } from './imageTheme';
import { labelCircularProgressTheme } from './labelCircularProgressTheme';
import { linkTheme } from './linkTheme';
import { listItemActionTheme } from './listItemActionTheme';
import { listItemAdvancedTheme } from './listItemAdvancedTheme';
import { listItemAssetTheme } from './listItemAssetTheme';
import {
  listItemButtonGroupTheme,
  listItemCheckBoxTheme,
  listItemChevronTheme,
  listItemContentTheme,
  listItemInputTheme,
  listItemSubtitleTheme,
  listItemTheme,
  listItemTitleTheme,
} from './listItemThemes';
import { markerTheme } from './markerTheme';
import { menuItemTheme } from './menuItemTheme';
import { menuTheme } from './menuTheme';
import { messageStatusBaseTheme } from './messageStatusBaseTheme';
import { PdfPreviewerTheme } from './PdfPreviewerTheme';
import { ProtectedPdfPreviewTheme } from './ProtectedPdfPreviewTheme';
import { pageHeaderTheme } from './pageHeaderTheme';
import { paperTheme } from './paperTheme';
import { pricingTheme } from './pricingTheme';
import { progressTimerTheme } from './progressTimerTheme';
import { radioTheme } from './radioTheme';
import { ratingTheme } from './ratingTheme';
import { replyTextBubbleTheme } from './replyTextBubbleTheme';
import { scrollDownTheme } from './scrollDownTheme';
import { searchBarTheme } from './searchBarTheme';
import { selectTheme } from './selectTheme';
import { sheetTheme } from './sheetTheme';
import { sliderTheme } from './sliderTheme';
import { snackbarTheme } from './snackbarTheme';
import { socialIconTheme } from './socialIconTheme';
import { switchTheme } from './switchTheme';
import { tabsTheme } from './tabsTheme';
import { tagTheme } from './tagTheme';
import { textBubbleTheme } from './textBubbleTheme';
import { textBubbleV2Theme } from './textBubbleV2Theme';
import { textFieldTheme } from './textFieldTheme';
import { thumbnailTheme } from './thumbnailTheme';
import { tileTheme } from './tileTheme';
import { timerAnimationTheme } from './timerAnimationTheme';
import { tooltipTheme } from './tooltipTheme';
import { typographyTheme } from './typographyTheme';
import { viewLinkTheme } from './viewLinkTheme';

/**
 * The component theme of every themed component, by the name under which it looks it up. Each is made when it is
 * first looked up: a first screen uses few of them.
 */
export const themeRegistry = {
  get typography() {
    return typographyTheme;
  },
  get Button() {
    return buttonTheme;
  },
  get ButtonGroup() {
    return buttonGroupTheme;
  },
  get IconButton() {
    return iconButtonTheme;
  },
  get Fab() {
    return fabTheme;
  },
  get Link() {
    return linkTheme;
  },
  get ViewLink() {
    return viewLinkTheme;
  },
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
  get TextBubbleV2() {
    return textBubbleV2Theme;
  },
  get MessageStatus() {
    return messageStatusBaseTheme;
  },
  get ReplyTextBubble() {
    return replyTextBubbleTheme;
  },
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
  get Badge() {
    return badgeTheme;
  },
  get Thumbnail() {
    return thumbnailTheme;
  },
  get Calendar() {
    return calendarBaseTheme;
  },
  get CalendarDay() {
    return calendarDayTheme;
  },
  get TextBubble() {
    return textBubbleTheme;
  },
};
