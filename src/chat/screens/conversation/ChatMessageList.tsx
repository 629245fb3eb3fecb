import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import {
  type ReactElement,
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDispatch, useStore } from 'react-redux';
import { areUnreadAwaited, filterByDate, placeNewMessageHeader } from '@/chat/display/messageSections';
import { getConversationId } from '@/chat/formats/conversationItems';
import { Connection, messagingController, minimumViewableItems } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { chatState } from '@/chat/state/chatUser';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { useTimeZone } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { ChatInputBar } from '../compose/ChatInputBar';
import { ChatMessageItem } from '../message/ChatMessageItem';
import { useChatState, useDelay, useIsOnline } from '../parts/chatHooks';
import { MessagingEmptyState } from '../parts/emptyStates';
import { messagingListStyles } from '../parts/messagingListStyles';
import { ChatInfoBanner } from '../parts/notices';
import { repeatSearch } from './ChatHeader';
import { type ListPlace, MessageScroller, type MessageScrollerHandle } from './MessageScroller';
import { findFirstUnread, toMessageRows } from './messageRows';
import { useMessageOptions } from './useMessageOptions';

interface ChatMessageListProps {
  isSearching: boolean;
  /** Called when a bubble has to say that its message will be sent later. */
  showSnackbarMessage: (show: boolean) => void;
}

/** Milliseconds to wait for older unread messages, so that the driver is led to the first of them. */
const historyPatience = 3000;
/** The same while the chat connects, which can take long at the edge of a dead spot. Only then can anything come. */
const connectionPatience = 20_000;
/** How far down the screen the first unread message stands: 0 is the top, 1 the end. */
const unreadPlace = 0.3;
const afterSendDelay = 400;

/** The body of the chat page: the messages, who is typing, and the input bar. */
export function ChatMessageList({ isSearching, showSnackbarMessage }: ChatMessageListProps) {
  const dispatch = useDispatch();
  const store = useStore<RootState>();
  const scroller = useRef<MessageScrollerHandle>(null);
  const afterSend = useDelay(afterSendDelay);
  const { openOptions, isOpen, overlays } = useMessageOptions();
  const isShort = useChatState(({ activeGroup }) => activeGroup.chats.length <= minimumViewableItems);
  const isEmpty = useChatState(({ activeGroup }) => activeGroup.chats.length === 0);

  const renderMessage = useCallback(
    (message: ChatRow, index: number) => (
      <ChatMessageItem
        item={message}
        index={index}
        showActive={isOpen}
        onLongPress={openOptions}
        showSnackbarMessage={showSnackbarMessage}
        isInConversation
      />
    ),
    [isOpen, openOptions, showSnackbarMessage],
  );
  const jumpToUnread = () => {
    const id = findFirstUnread(store.getState().conversations);
    scroller.current?.scrollToMessage(id, unreadPlace);
    dispatch(
      messagingV2Actions.newUnreadMessages(
        { count: 0, messageId: null, showOverlayMessage: false },
        false,
        id,
      ),
    );
  };
  const showSentMessage = () =>
    afterSend.start(() => {
      const { totalUnreadCount } = store.getState().conversations.activeConversation;
      if (totalUnreadCount === 0) scroller.current?.scrollToMessage();
    });

  return (
    <View style={styles.fill}>
      {isShort && <ChatInfoBanner />}
      <View style={messagingListStyles.page}>
        {isEmpty ? (
          <NoMessages />
        ) : (
          <Messages scroller={scroller} renderMessage={renderMessage} header={isShort ? undefined : banner} />
        )}
      </View>
      <TypingLine />
      {/* Hidden and not removed, since it may hold half a message. */}
      <View style={isSearching && styles.hidden}>
        <ChatInputBar icon="attach-file" onOverlayBtnPress={jumpToUnread} onSend={showSentMessage} />
      </View>
      {overlays}
    </View>
  );
}

const banner = <ChatInfoBanner />;

interface MessagesProps {
  scroller: RefObject<MessageScrollerHandle | null>;
  renderMessage: (message: ChatRow, index: number) => ReactElement;
  header?: ReactElement;
}

function Messages({ scroller, ...looks }: MessagesProps) {
  const dispatch = useDispatch<AppDispatch>();
  const isFocused = usePageFocus();
  const { height } = useWindowDimensions();
  const timeZone = useTimeZone();
  const chats = useChatState(({ activeGroup }) => activeGroup.chats);
  const wantedId = useChatState(({ gotoMsgId }) => gotoMsgId);
  const hitId = useChatState(({ search }) => search.searchHighlightMessageId);
  const token = useChatState(({ user }) => user.token);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the addresses of pictures hold the token
  const rows = useMemo(() => toMessageRows(filterByDate(chats, timeZone)), [chats, timeZone, token]);
  /** Where the list opens: at the first unread message, and later where the driver left it. */
  const place = useRef<ListPlace>(undefined);
  const [isPlaced, setPlaced] = useState(false);
  const [isPatient, setPatient] = useState(true);
  /**
   * Whether unread messages are still to come, as in the morning. Until then nothing counts as read, since with the last
   * message all of them would.
   */
  const isOnline = useIsOnline();
  const isWaiting = useChatState((chat) => !isPlaced && isPatient && isOnline && areUnreadAwaited(chat));

  const isConnecting = useChatState(
    ({ user }) => user.connection !== Connection.CONNECTED && user.connection !== Connection.FAILED,
  );
  useEffect(() => {
    const patience = isConnecting ? connectionPatience : historyPatience;
    const timer = setTimeout(() => setPatient(false), patience);
    return () => clearTimeout(timer);
  }, [isConnecting]);
  useLayoutEffect(() => {
    if (!isWaiting) placeNewMessageHeader(chats);
  }, [chats, isWaiting]);
  useLayoutEffect(() => {
    if (isPlaced || isWaiting) return;
    const id = chatState().newMessageOverlay.messageId;
    // While the list waited for older messages, the driver may have scrolled up himself.
    if (id && !place.current) {
      if (scroller.current) scroller.current.scrollToMessage(id, unreadPlace);
      else place.current = { id, offset: height * unreadPlace };
    }
    setPlaced(true);
  }, [isPlaced, isWaiting, height, scroller]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useEffect(() => dispatch(repeatSearch()), [chats.length, dispatch]);

  const shownHit = useRef(hitId);
  useEffect(() => {
    if (shownHit.current !== hitId) scroller.current?.scrollToMessage(hitId);
    shownHit.current = hitId;
  }, [hitId, scroller]);
  useEffect(() => {
    if (wantedId) scroller.current?.scrollToMessage(wantedId);
  }, [wantedId, scroller]);

  // Nothing counts as read behind another page, and a list without a size would lose its place.
  if (!isFocused || !(isPlaced || isWaiting)) return null;
  return (
    <MessageScroller
      ref={scroller}
      rows={rows}
      isRead={!isWaiting}
      start={wantedId ? { id: wantedId, offset: height * unreadPlace } : place.current}
      onPlace={(now) => {
        place.current = now;
      }}
      {...looks}
    />
  );
}

function NoMessages() {
  const t = useTranslate();
  const isLoaded = useChatState(({ activeGroup }) => activeGroup.isLoaded);
  const isAwaited = useChatState(({ groups, conversation, sdkSyncState }) => {
    const id = getConversationId(conversation);
    const detail = sdkSyncState.conversationsSyncDetails.find(({ conversationId }) => conversationId === id);
    const isListed = groups.some(({ conversation_id }) => conversation_id === id);
    return isListed && detail?.status !== messagingController.completed;
  });
  // The cache answers at once: until then a text would only flicker.
  if (!isLoaded) return null;
  return (
    <MessagingEmptyState
      icon="message"
      title={
        isAwaited
          ? t(
              'messaging2point0.message.info.checkForPreviousConversations',
              'Please wait while we check for your previous conversations...',
            )
          : t('messaging2point0.message.info.startChat', 'Let’s start chatting')
      }
    />
  );
}

function TypingLine() {
  const t = useTranslate();
  const { secondary } = useTheme().colors.tokens.text;
  const isTyping = useChatState(({ typing, conversation }) => typing[getConversationId(conversation) ?? '']);
  // The line keeps its height, so that the messages do not jump whenever the other side pauses.
  return (
    <View style={styles.typing}>
      {isTyping && (
        <Typography testID="typing" variant="body2" style={{ color: secondary }}>
          {t('messaging2point0.label.typing', 'Typing...')}
        </Typography>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  hidden: { display: 'none' },
  typing: { minHeight: 20, paddingHorizontal: 16, alignItems: 'flex-start' },
});
