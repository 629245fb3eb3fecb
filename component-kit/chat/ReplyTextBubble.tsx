/*
 * Shows a quoted message between two dividers, with its author, its content and a close button
 * beside them. `isReplyDraft` decides whether the content can be pressed: a draft disables it,
 * otherwise a press reports the id of the quoted message. Closing is a separate path through
 * `onReplyClose` and does not depend on that flag.
 */
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { Divider } from '../basics/Divider';
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ReplyRecord } from '../types/ReplyRecord';
import { ReplyContentLink } from './ReplyContentLink';
import { ReplyUserInfo } from './ReplyUserInfo';

export interface ReplyTextBubbleProps {
  content: ReplyRecord;
  /** Whether the quote belongs to a draft, and then cannot be tapped. */
  isReplyDraft?: boolean;
  /**
   * The component keeps no state of its own, so the quote stays visible until the parent stops
   * rendering it.
   */
  onReplyClose?: () => void;
  /**
   * Receives `content.replyId` as it is, so the handler must cope with undefined.
   */
  onReplyItemPress?: (id: string | undefined) => void;
  replyDraftContainerStyle?: StyleProp<ViewStyle>;
  autoLinkContainerStyle?: StyleProp<ViewStyle>;
}

/** The message that the driver is replying to, above his text field. */
export function ReplyTextBubble({
  content,
  isReplyDraft = true,
  onReplyClose,
  onReplyItemPress,
  replyDraftContainerStyle,
  autoLinkContainerStyle,
}: ReplyTextBubbleProps) {
  // Here the role of the quoted author goes to both the name and the content, whereas
  // `ReplyBubble` gives the content the role of the bubble around it.
  const theme = useTheme();
  const { ReplyTextBubble: styles, AutoLinkTheme } = theme;
  return (
    <View testID="replyViewId" style={[styles.container(theme), replyDraftContainerStyle]}>
      <Divider />
      <View testID="draftContainerId" style={styles.draftContainer()}>
        <View testID="draftViewId" style={styles.containerStyle(isReplyDraft)}>
          <ReplyUserInfo name={content.name} roleType={content.messageFrom} />
          <Pressable
            testID="autoLinkViewId"
            role={isReplyDraft ? undefined : 'button'}
            disabled={isReplyDraft}
            onPress={() => onReplyItemPress?.(content.replyId)}
            style={[AutoLinkTheme.autoLinkContainer, autoLinkContainerStyle]}
          >
            <ReplyContentLink replyContent={content} roleType={content.messageFrom} />
          </Pressable>
        </View>
        <ReplyCloseButton onClose={onReplyClose} />
      </View>
      <Divider />
    </View>
  );
}

/**
 * Sits outside the pressable content, so a press on it does not also open the quoted message.
 */
function ReplyCloseButton({ onClose }: { onClose?: () => void }) {
  const theme = useTheme();
  const styles = theme.ReplyTextBubble;
  return (
    <View testID="DismissCircleViewId" style={styles.closeIconContainer}>
      <IconButton testID="DismissCircleRegularIconBtnId" onPress={onClose}>
        <Icon testID="DismissCircleRegularIconId" type="fluent" style={styles.closeIconStyle(theme)}>
          DismissCircleRegular
        </Icon>
      </IconButton>
    </View>
  );
}
