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

/** The component theme of every themed component, by the name under which it looks it up. */
export const themeRegistry = {
  typography: typographyTheme,
  Button: buttonTheme,
  ButtonGroup: buttonGroupTheme,
  IconButton: iconButtonTheme,
  Fab: fabTheme,
  Link: linkTheme,
  ViewLink: viewLinkTheme,
  Overlay: backdropTheme,
  Dialog: dialogTheme,
  Menu: menuTheme,
  Paper: paperTheme,
  Image: imageTheme,
  Tooltip: tooltipTheme,
  TextBubbleV2: textBubbleV2Theme,
  MessageStatus: messageStatusBaseTheme,
  ReplyTextBubble: replyTextBubbleTheme,
  AutoLinkTheme: autoLinkBaseTheme,
  ProtectedPdfPreview: ProtectedPdfPreviewTheme,
  PdfPreviewer: PdfPreviewerTheme,
  AttachedThumbnail: attachedThumbnailTheme,
  AttachmentPreview: attachmentPreviewTheme,
  Icon: iconTheme,
  Marker: markerTheme,
  ClusterMarker: clusterMarkerTheme,
  ProgressTimerTheme: progressTimerTheme,
  TimerAnimationTheme: timerAnimationTheme,
  Tile: tileTheme,
  ListItem: listItemTheme,
  ListItemAction: listItemActionTheme,
  ListItemAdvanced: listItemAdvancedTheme,
  ListItemAsset: listItemAssetTheme,
  ListItemButtonGroup: listItemButtonGroupTheme,
  ListItemCheckBox: listItemCheckBoxTheme,
  ListItemChevron: listItemChevronTheme,
  ListItemContent: listItemContentTheme,
  ListItemInput: listItemInputTheme,
  ListItemSubtitle: listItemSubtitleTheme,
  ListItemTitle: listItemTitleTheme,
  CardHeader: cardHeaderTheme,
  BottomSheet: bottomSheetTheme,
  MenuItem: menuItemTheme,
  SideSheet: sheetTheme,
  Alert: alertTheme,
  DialogActions: dialogActionsTheme,
  DialogTitle: dialogTitleTheme,
  Snackbar: snackbarTheme,
  EmptyState: emptyStateTheme,
  Chip: chipTheme,
  Tag: tagTheme,
  Divider: dividerTheme,
  CheckBox: checkBoxTheme,
  Input: textFieldTheme,
  Select: selectTheme,
  DateRangePicker: dateRangePickerTheme,
  CalendarV2: calendarV2BaseTheme,
  PageHeader: pageHeaderTheme,
  PricingCard: pricingTheme,
  ScrollDown: scrollDownTheme,
  Header: appBarTheme,
  BottomNavigation: bottomNavigationTheme,
  BottomNavigationAction: bottomNavigationActionTheme,
  Tabs: tabsTheme,
  AnimatedBottomSheet: animatedBottomSheetTheme,
  Card: cardTheme,
  CardFooter: cardFooterTheme,
  Switch: switchTheme,
  Radio: radioTheme,
  Slider: sliderTheme,
  Rating: ratingTheme,
  SearchBar: searchBarTheme,
  SocialIcon: socialIconTheme,
  CircularProgress: circularProgressTheme,
  LabelCircularProgress: labelCircularProgressTheme,
  Avatar: avatarTheme,
  Badge: badgeTheme,
  Thumbnail: thumbnailTheme,
  Calendar: calendarBaseTheme,
  CalendarDay: calendarDayTheme,
  TextBubble: textBubbleTheme,
};
