import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { MessageStatus } from 'component-kit/chat/MessageStatus';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Badge } from 'component-kit/indicators/Badge';
import { useTheme } from 'component-kit/themes/useTheme';
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { formatRecentMessage } from '@/chat/display/messageLabels';
import { getFormatedDateTime } from '@/chat/formats/timeLabels';
import { chatDeleteTypes, gdpr } from '@/chat/state/chatCodes';
import type { ConversationRow } from '@/chat/state/chatTypes';
import { fontFamilies } from '@/core/screens/fontFamilies';
import { useTimeZone } from '@/core/store/selectors';
import { ConversationAvatar, useContact, usePartner } from '../parts/avatars';
import { useChatState } from '../parts/chatHooks';
import { HighlightText } from '../parts/search';
import { useMessageState } from '../parts/useMessageState';

export const conversationRowHeight = 76;

interface ConversationListItemProps {
  item: ConversationRow;
  searchWord?: string;
  /** A new value has the age of the last message worked out anew. */
  clock?: number;
  /** Gets the row, with the name and the picture as they are shown. */
  onPress: (item: ConversationRow) => void;
}

/** One conversation: its name, the last message and the unread count. */
export const ConversationListItem = memo(function ConversationListItem({
  item,
  searchWord = '',
  onPress,
}: ConversationListItemProps) {
  const t = useTranslate();
  const { text, surface } = useTheme().colors.tokens;
  const user = useChatState((chat) => chat.user);
  const isTyping = useChatState(({ typing }) => Boolean(typing[item.conversation_id]));
  const contact = useContact(item.conversation_id);
  const partner = usePartner(item);
  const image = item.image || contact?.avatar;
  const isMine = user.id === item.publisher_id;
  const unread = isMine ? 0 : Number.parseInt(String(item.unread_count), 10) || 0;
  const lastMessage =
    item.delete_status === chatDeleteTypes.defaultDeleteStatus
      ? formatRecentMessage(item, user, t)?.message.replaceAll('&nbsp;', '\u00a0')
      : undefined;

  return (
    <>
      <Pressable
        testID="conversationButton"
        role="button"
        // The other pages recognise a removed person by this name.
        onPress={() =>
          onPress({ ...item, name: partner.isRemoved ? gdpr.userUnKnown : item.name || contact?.name, image })
        }
        style={({ pressed }) => pressed && { backgroundColor: surface.state.active }}
      >
        <View testID="conversationListItem" style={conversationItemStyles.row}>
          <ConversationAvatar item={item} />
          <View style={conversationItemStyles.texts}>
            <HighlightText
              id="name"
              text={partner.name ?? t('messaging2point0.gdpr.userUnknown', 'User unknown')}
              highlightText={searchWord}
            />
            <Typography
              testID="lastMessage"
              variant={isTyping || unread === 0 ? 'body2' : 'body2Bold'}
              numberOfLines={1}
              style={[
                conversationItemStyles.line,
                isTyping && conversationItemStyles.typing,
                (isTyping || unread === 0) && { color: text.secondary },
              ]}
            >
              {isTyping ? t('messaging2point0.label.typing', 'Typing...') : lastMessage}
            </Typography>
          </View>
          {item.delete_status !== chatDeleteTypes.drpDelete && (
            <Details item={item} isMine={isMine} isTyping={isTyping} unread={unread} />
          )}
        </View>
      </Pressable>
      <Divider />
    </>
  );
});

interface DetailsProps {
  item: ConversationRow;
  isMine: boolean;
  isTyping: boolean;
  unread: number;
}

function Details({ item, isMine, isTyping, unread }: DetailsProps) {
  const t = useTranslate();
  const { secondary } = useTheme().colors.tokens.text;
  const timeZone = useTimeZone();
  const status = useMessageState(item);
  const isRecalled = item.delete_status === chatDeleteTypes.chatRecall;

  const mark = () => {
    if (item.unread_conversation === 1) return <Badge testID="unreadConversation" variant="notification" />;
    if (isTyping) return null;
    if (unread > 0) {
      const count = unread > 99 ? t('messaging2point0.label.messageCount', '99+') : unread;
      return <Badge testID="unreadCount" variant="information" badgeContent={count} />;
    }
    return isMine && !isRecalled && <MessageStatus status={status} />;
  };
  return (
    <View style={conversationItemStyles.details}>
      {!isRecalled && (
        <Typography testID="lastMessageTime" variant="body3" numberOfLines={1} style={{ color: secondary }}>
          {getFormatedDateTime(item.created_at, timeZone)}
        </Typography>
      )}
      <View style={conversationItemStyles.mark}>{mark()}</View>
    </View>
  );
}

const conversationItemStyles = StyleSheet.create({
  row: {
    minHeight: conversationRowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
  },
  texts: { flex: 1, minWidth: 0, gap: 2, alignItems: 'flex-start' },
  line: { maxWidth: '100%' },
  typing: { fontFamily: fontFamilies.noto_italic },
  details: { maxWidth: '30%', alignItems: 'flex-end', gap: 4 },
  mark: { minHeight: 22, justifyContent: 'center' },
});
