import { Typography } from 'component-kit/basics/Typography';
import type { BubbleImage } from 'component-kit/chat/BubbleContent';
import { TextBubbleV2 } from 'component-kit/chat/TextBubbleV2';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReplyRecord } from 'component-kit/types/ReplyRecord';
import { memo, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { shallowEqual, useDispatch, useSelector, useStore } from 'react-redux';
import { isMediaMessage } from '@/chat/formats/pictureRecords';
import { getFormatedDateTime } from '@/chat/formats/timeLabels';
import {
  ChatMessageDirection,
  ChatOptionType,
  ChatType,
  Connection,
  ConversationType,
  MessageBodyType,
  MessageGroupStatus,
  MessagingEnabler,
  messageStatusCode,
  UserRole,
} from '@/chat/state/chatCodes';
import type { ChatRow, PictureRecord } from '@/chat/state/chatTypes';
import { chatState, getLoginId, isChatReachable } from '@/chat/state/chatUser';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { FetchMessageById } from '@/chat/traffic/serviceCalls';
import { useShownPictures } from '@/core/capture/useShownPictures';
import { PageNames } from '@/core/pages/PageNames';
import { useTimeZone } from '@/core/store/selectors';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { onReplyPress } from '../compose/sendMessageToSdk';
import { attempt, useChatState } from '../parts/chatHooks';
import { useChatNavigation } from '../parts/chatStack';
import { useMessageState } from '../parts/useMessageState';
import { MapsAppChooser } from '../route/MapsAppChooser';
import { ChatContext } from './ChatContext';
import type { BubblePosition, ReplyData } from './MessageOptionsMenu';
import { downloadFiles, openDocument, retryMessage } from './messageActions';
import { holdsMessage, isFavorite, isSameMessage, replyLabel, withPictures } from './messageFacts';
import { followLink } from './messageLinks';

interface ChatMessageItemProps {
  item: ChatRow;
  /** Whether to highlight the message, since its options are open. */
  showActive?: boolean;
  onLongPress?: (message: ChatRow, position: BubblePosition, index: number, reply: ReplyData) => void;
  /** The row's index in the list. */
  index?: number;
  /** The option that the driver has chosen in the list of favourites. */
  menuSelected?: ChatOptionType;
  /** Whether the message stands among its neighbours on the chat page, and not by itself on another. */
  isInConversation?: boolean;
  showSnackbarMessage?: (show: boolean) => void;
}

/** One message: its bubble, and what a tap, a long press and a swipe on it do. */
export const ChatMessageItem = memo(
  function ChatMessageItem(props: ChatMessageItemProps) {
    const { item } = props;
    const isOwn = useChatState(({ user }) => user.id === item.from_id);
    if (!isOwn && Number(item.delete_status) > 0) return null;
    if (item.msg_type === MessageGroupStatus.UPDATE_GROUP_PROFILE) {
      return <Typography style={chatStyles.info}>{item.message}</Typography>;
    }
    // The list uses its rows again for other messages. With the key, no state of one message stays for the next.
    return <Bubble key={item.msg_id} {...props} item={withPictures(item)} isOwn={isOwn} />;
  },
  ({ item, ...before }, { item: next, ...after }) => shallowEqual(before, after) && isSameMessage(item, next),
);

function Bubble({
  item,
  isOwn,
  showActive = false,
  onLongPress,
  index = 0,
  menuSelected,
  isInConversation = false,
  showSnackbarMessage,
}: ChatMessageItemProps & { isOwn: boolean }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const { surface, text: textColors } = useTheme().colors.tokens;
  const timeZone = useTimeZone();
  const frame = useRef<ViewInstance>(null);
  const [isPressed, setPressed] = useState(false);
  const [progress, onProgress] = useState(-1);
  const [isLoading, onLoading] = useState(false);
  const [location, setLocation] = useState<string>();
  const { searchWord, isHit, isFirstUnread, isWanted } = useSelector(
    ({ conversations: { search, newMessageOverlay, gotoMsgId } }: RootState) => ({
      searchWord: search.searchText,
      isHit: holdsMessage(item, search.searchHighlightMessageId),
      isFirstUnread: isInConversation && !isOwn && holdsMessage(item, newMessageOverlay.messageId),
      isWanted: isInConversation && holdsMessage(item, gotoMsgId),
    }),
    shallowEqual,
  );
  const isLit = useFlash(isWanted);
  const quoted = useQuotedMessage(item);
  const status = useMessageState(item);
  const press = usePress(item, showSnackbarMessage);
  const files = item.images ?? [];
  const images = useShownPictures(files).map(toBubbleImage);

  useEffect(() => {
    if (!showActive) setPressed(false);
  }, [showActive]);

  const type = isOwn ? ChatMessageDirection.Send : ChatMessageDirection.Received;
  const text = (isMediaMessage(item.msg_type) ? item.caption : item.message) ?? '';
  const content = { text, images, conversationId: item.conversation_id, messageId: item.msg_id };

  const openOptions = () => {
    if (!onLongPress || !(menuSelected === ChatOptionType.FAVORITE || isChatReachable(store.getState())))
      return;
    frame.current?.measureInWindow((_x, y, _width, height) => {
      setPressed(true);
      onLongPress(item, { y, height, sender: isOwn, type: item.msg_type }, index, {
        text,
        type,
        userName: replyLabel(item, t),
      });
    });
  };

  return (
    <View
      ref={frame}
      testID="chatMessage"
      style={[chatStyles.container, isLit && { backgroundColor: surface.hover }]}
    >
      {isFirstUnread && (
        <Typography
          testID="newMessageHeader"
          variant="body1Bold"
          style={[chatStyles.header, { color: textColors.secondary }]}
        >
          {t('messaging2point0.newMessageHeader', 'New unread messages')}
        </Typography>
      )}
      <TextBubbleV2
        type={type}
        roleType={isOwn ? UserRole.Driver : UserRole.Dispatcher}
        name={item.chat_type === ConversationType.GROUP ? (item.nick_name ?? '') : ''}
        content={content}
        timeStamp={getFormatedDateTime(item.created_at, timeZone, ChatType.CHAT) ?? ''}
        status={status}
        favorite={isFavorite(item)}
        deleted={Number(item.delete_status) > 0}
        searchWord={searchWord}
        highlighted={isHit}
        active={isPressed}
        onPress={press}
        onRetry={press}
        onLongPress={openOptions}
        onLinkPress={(...link) =>
          attempt('link', async () => setLocation(await dispatch(followLink(...link))))
        }
        onDownload={() => dispatch(downloadFiles(item.conversation_id, files, { onProgress, onLoading }))}
        progress={progress}
        showProgress={isLoading}
        showDownloadIcon={files.length < 2 || files.every(({ downloaded }) => downloaded)}
        isReplyEnabled={MessagingEnabler.isReplyFeatureEnabled && item.msg_type === MessageBodyType.TEXT}
        onSwipeOpen={(swiped) => onReplyPress(swiped, type, replyLabel(item, t))}
        containerCustomizedStyle={isOwn && chatStyles.own}
        replyContent={quoted}
        onReplyItemPress={isInConversation ? () => dispatch(goToLoadedMessage(item.reply_to)) : undefined}
      />
      {location !== undefined && (
        <MapsAppChooser inputLocation={location} onClose={() => setLocation(undefined)} />
      )}
    </View>
  );
}

/** A picture has the size that fits its shape, and not that of a document's tile. */
function toBubbleImage({ style: _, downloaded, isProtected, ...picture }: PictureRecord): BubbleImage {
  return { ...picture, downloaded: Boolean(downloaded), isProtected: Boolean(isProtected) };
}

/** A tap sends a failed message again. On any other message it opens the attachment. */
function usePress(message: ChatRow, showSnackbarMessage?: (show: boolean) => void): () => void {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const navigation = useChatNavigation();
  const viewer = useContext(ChatContext);
  return () => {
    const state = store.getState();
    const hasFailed = message.msg_status === messageStatusCode.FAILED;
    const isCutOff =
      !state.device.isConnected && state.conversations.user.connection !== Connection.CONNECTED;
    if (hasFailed && isChatReachable(state)) void attempt('retry', () => dispatch(retryMessage(message)));
    else if (hasFailed && isCutOff) showSnackbarMessage?.(true);
    else if (message.msg_type === MessageBodyType.IMAGE) {
      const { images = [], conversation_id: conversationId, caption } = message;
      dispatch(messagingV2Actions.setMediaPreview({ conversationId, images, text: caption ?? '' }));
      navigation.navigate(PageNames.ImagePreviewPage, { images, isPreview: true });
    } else if (isMediaMessage(message.msg_type)) {
      void attempt('document', () => dispatch(openDocument(message, viewer)));
    }
  };
}

const goToLoadedMessage =
  (id: string | null | undefined): AppThunk =>
  (dispatch, getState) => {
    const { chats } = getState().conversations.activeGroup;
    if (id && chats.some(({ msg_id }) => msg_id === id)) dispatch(messagingV2Actions.setGotoMsgId(id));
  };

/** The message that this one answers, once it has been found. */
function useQuotedMessage({ reply_to, chat_type }: ChatRow): ReplyRecord | undefined {
  const [quoted, setQuoted] = useState<ReplyRecord>();
  useLayoutEffect(() => {
    if (!reply_to || !MessagingEnabler.isReplyFeatureEnabled) return;
    void attempt('quoted message', async () => {
      const found = await FetchMessageById(chatState().activeGroup.chats, reply_to, getLoginId(), chat_type);
      if (found.messageId) setQuoted(found);
    });
  }, [reply_to, chat_type]);
  return quoted;
}

const flashes = 2;
const flashTime = 1000;

/** Lets a message flash twice when the driver was led to it. */
function useFlash(isWanted: boolean): boolean {
  const dispatch = useDispatch();
  const [isLit, setLit] = useState(false);
  useEffect(() => {
    if (!isWanted) return;
    let ticks = 0;
    const timer = setInterval(() => {
      ticks += 1;
      setLit(ticks % 2 === 1);
      if (ticks === flashes * 2) dispatch(messagingV2Actions.setGotoMsgId(null));
    }, flashTime);
    return () => {
      clearInterval(timer);
      setLit(false);
    };
  }, [isWanted, dispatch]);
  return isLit;
}

const chatStyles = StyleSheet.create({
  container: { paddingVertical: 6, paddingHorizontal: 16 },
  /** The margin keeps the side of the other writers free. */
  own: { paddingEnd: 0, paddingStart: 52 },
  info: { textAlign: 'center', marginVertical: 8, marginHorizontal: 16 },
  header: { textAlign: 'center', marginTop: 8, marginBottom: 20 },
});
