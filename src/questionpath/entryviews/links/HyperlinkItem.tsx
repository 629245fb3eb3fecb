/*
 * Draws a row for something the driver can open, and the dialog for when opening fails. The row
 * takes its icons and tap action from its props, but reads download progress from the store. The
 * dialog keeps no state: its caller says when it is visible and which wording it uses.
 */
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { LabelCircularProgress } from 'component-kit/indicators/LabelCircularProgress';
import { ListItem } from 'component-kit/lists/ListItem';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { MessageDialog } from '@/core/screens/MessageDialog';
import type { RootState } from '@/core/store/storeTypes';
import type { HyperlinkItemProps, LinkDialogProps } from '@/questionpath/workflowTypes';

/** A link, a document or another app, with its name and whether the driver has opened it. */
export function HyperlinkItem({ leftIcon, content, rightIcon, itemAction, testID = '' }: HyperlinkItemProps) {
  const { tokens } = useTheme().colors;
  // Progress is stored under the row's testID, so that id is more than a test hook: changing it on
  // one side alone leaves the circle at 0.
  const progress = useSelector(
    ({ questionPath }: RootState) => questionPath.hyperlinkDocumentProgress[testID],
  );
  // The left side shows the progress circle while the icon is "inProgress", with fractions cut
  // off, so 45.9 shows as 45. Only the download icon comes from the feather set. The right icon is
  // drawn in the success colour, and only if there is one.
  return (
    <ListItem
      testID={testID}
      accessibilityLabel={content}
      bottomDivider
      style={styles.row}
      onPress={itemAction}
    >
      <View style={styles.start}>
        {leftIcon === 'inProgress' ? (
          <LabelCircularProgress value={Math.trunc(progress ?? 0)} />
        ) : (
          <Icon type={leftIcon === 'download' ? 'feather' : undefined}>{leftIcon}</Icon>
        )}
      </View>
      <Typography style={styles.content}>{content}</Typography>
      {rightIcon && <Icon color={tokens.icon.success}>{rightIcon}</Icon>}
    </ListItem>
  );
}

/** Tells the driver that his device cannot open what he has tapped. */
export function LinkDialog({ dialogVisible, dialogType, dialogClose }: LinkDialogProps) {
  const t = useTranslate();
  // The dialog type is the middle of the key: a type "abc" looks up abcTitle, abcDesc and
  // abcAction. A new type needs those three texts, or the English ones below, which speak of a
  // missing app, stand in.
  const key = `questionPath.hyperlinkAndShare.${dialogType}`;
  // The close button and the action both just call dialogClose.
  return (
    <MessageDialog
      open={dialogVisible}
      testID="linkDialog"
      title={t(`${key}Title`, "Link can't be opened")}
      message={t(`${key}Desc`, "This link can't be opened because the app is not installed on your device.")}
      onClose={dialogClose}
      closeButtonTestId="noLinkClose"
      action={t(`${key}Action`, 'Got it')}
      actionTestId="noLinkAccept"
      onAction={dialogClose}
    />
  );
}

/**
 * The fixed width of the start column keeps the names aligned whether an icon or the circle stands
 * there. The row has a minimum height only, so a long name can make it taller.
 */
const styles = StyleSheet.create({
  row: { minHeight: 64, gap: 8 },
  start: { width: 56, alignItems: 'center' },
  content: { flex: 1, paddingVertical: 12 },
});
