/*
 * Draws a quote as one pressable block, with the author above the quoted content. The author's
 * role picks the look of the block, while the role of the surrounding bubble is only passed down
 * to `ReplyContentLink`. A press reports `replyToId`, and without a handler the block is disabled
 * and has no button role.
 */
import { Pressable, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ReplyRecord } from '../types/ReplyRecord';
import { ReplyContentLink } from './ReplyContentLink';
import { ReplyUserInfo } from './ReplyUserInfo';

interface ReplyBubbleProps {
  replyContent?: ReplyRecord;
  /** The role of the bubble that contains the quote. */
  roleType?: string;
  onReplyItemPress?: (id: string) => void;
  replyToId?: string;
}

/** The quoted message at the top of a chat bubble. */
export function ReplyBubble({ replyContent, roleType, onReplyItemPress, replyToId = '' }: ReplyBubbleProps) {
  const theme = useTheme();
  // An empty record counts as no quote. The return must stay below the hook, because React needs
  // the same hooks in every render.
  if (!replyContent || Object.keys(replyContent).length === 0) return null;

  const { ReplyTextBubble: styles, AutoLinkTheme } = theme;
  const { name, messageFrom = '' } = replyContent;
  const looks: Readonly<Record<string, ViewStyle>> = styles.replyBubbleStyle(theme);
  return (
    <View style={[styles.replyContainerStyle(theme), looks[messageFrom]]}>
      <Pressable
        testID="autoLinkViewId"
        role={onReplyItemPress && 'button'}
        disabled={!onReplyItemPress}
        onPress={() => onReplyItemPress?.(replyToId)}
        style={styles.previewStyle}
      >
        <ReplyUserInfo name={name} roleType={messageFrom} />
        <View style={AutoLinkTheme.autoLinkContainer}>
          <ReplyContentLink
            replyContent={replyContent}
            roleType={roleType}
            containerStyle={[styles.previewTextStyle, looks[messageFrom]]}
          />
        </View>
      </Pressable>
    </View>
  );
}
