import { Button } from 'component-kit/basics/Button';
import { IconButton } from 'component-kit/basics/IconButton';
import { ReplyTextBubble } from 'component-kit/chat/ReplyTextBubble';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import { BottomSheet } from 'component-kit/sheets/BottomSheet';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useStore } from 'react-redux';
import { getConversationId } from '@/chat/formats/conversationItems';
import { findLostCapture, handleCapture } from '@/chat/media/attachments';
import { Media } from '@/chat/state/chatCodes';
import { mediaPreviewFiles } from '@/chat/state/conversationsState';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { PageNames } from '@/core/pages/PageNames';
import type { RootState } from '@/core/store/storeTypes';
import { alertNotSent } from '@/core/utils/alerts';
import { attempt, useChatState, useDelay } from '../parts/chatHooks';
import { useChatNavigation } from '../parts/chatStack';
import { useIsRemovedUser } from '../parts/notices';
import { onReplyPress, sendMessageToSdk } from './sendMessageToSdk';
import { useTypedText } from './useTypedText';
import { useIsLive, useTypingReport } from './useTypingReport';

interface ChatInputBarProps {
  icon: string;
  /** Replaces the choice between camera, gallery and document. */
  onIconClick?: () => void;
  /** Whether there is something to send without a text. */
  sendEnabled?: boolean;
  /** Whether the attachments on the screen are still to come into the state. */
  isPreparing?: boolean;
  onSend?: () => void;
  /** Where the attachments come from; absent for a plain text. */
  sourceType?: Media;
  onOverlayBtnPress?: () => void;
}

/** Milliseconds that the sheet needs to close before the camera or the picker opens. */
const captureDelay = 700;

/** Where the driver writes, attaches and sends. */
export function ChatInputBar({
  icon,
  onIconClick,
  sendEnabled = false,
  isPreparing = false,
  onSend,
  sourceType,
  onOverlayBtnPress,
}: ChatInputBarProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const store = useStore<RootState>();
  const navigation = useChatNavigation();
  const isRemoved = useIsRemovedUser();
  const isLive = useIsLive();
  const jid = useChatState(({ activeGroup }) => activeGroup.group.jid);
  /** False while the state holds the messages of another conversation than the one whose name stands in the header. */
  const isAddressed = useChatState(
    ({ activeGroup, conversation }) => activeGroup.group.id === getConversationId(conversation),
  );
  const draft = useChatState(({ replyDraftMessages, conversation }) =>
    replyDraftMessages.find(({ conversationId }) => conversationId === getConversationId(conversation)),
  );
  const typing = useTypingReport(jid, isLive);
  const afterSheet = useDelay(captureDelay);
  const [{ text, msgId }, setText] = useTypedText();
  const [isChoosing, setChoosing] = useState(false);
  const [isSending, setSending] = useState(false);
  /** Whether a message is being sent. A ref, since a second tap can come before the page is drawn anew. */
  const isUnderWay = useRef(false);
  const canSend = isAddressed && !isPreparing && (sendEnabled || text.trim() !== '');

  const change = (typed: string) => {
    const isBlank = typed === '\n' || (text === '' && (typed.trim() === '' || typed === '&nbsp;'));
    setText(() => (isBlank ? '' : typed));
    typing.change(text);
  };
  const closeDraft = () => draft && onReplyPress(draft, draft.messageFrom, draft.name, true);

  const send = async () => {
    if (isUnderWay.current) return;
    isUnderWay.current = true;
    setSending(true);
    try {
      const { activeGroup, conversation, attachments } = store.getState().conversations;
      typing.stop();
      await sendMessageToSdk(
        text,
        activeGroup,
        isLive,
        draft,
        conversation,
        sourceType,
        attachments,
        msgId || undefined,
      );
      closeDraft();
      // Text that was typed while the message was being stored belongs to the next message.
      setText((now) => (now.startsWith(text) ? now.slice(text.length).trimStart() : ''));
      onSend?.();
    } catch (error) {
      alertNotSent();
      throw error;
    } finally {
      isUnderWay.current = false;
      setSending(false);
    }
  };

  const capture = async (type: Media) => {
    const images = await handleCapture(type);
    if (images.length === 0) return;
    if (type === Media.PDF) dispatch(messagingV2Actions.setAttachments(images, type));
    navigation.navigate(PageNames.ImagePreviewPage, { images, type });
  };
  const isInConversation = isAddressed && !sourceType;
  const showLostPictures = useEffectEvent(async () => {
    const capture = await findLostCapture();
    if (capture.images.length > 0) navigation.navigate(PageNames.ImagePreviewPage, capture);
  });
  useEffect(() => {
    if (isInConversation) void attempt('lost pictures', () => showLostPictures());
  }, [isInConversation]);
  const chooseSource = () => {
    dispatch(messagingV2Actions.setMediaPreview(mediaPreviewFiles));
    setChoosing(true);
  };

  if (isRemoved) return null;
  return (
    <View>
      {onOverlayBtnPress && <UnreadMessagesOverlay onPress={onOverlayBtnPress} />}
      {draft && (
        <ReplyTextBubble
          content={draft}
          isReplyDraft
          onReplyClose={closeDraft}
          replyDraftContainerStyle={chatInputStyles.draft}
        />
      )}
      <View style={chatInputStyles.row}>
        <TextField
          multiline
          isCompact
          testID="messageTextField"
          value={text}
          onChangeText={change}
          // The page closes as soon as its files are stored. Text that was typed until then would stay behind, unsent.
          disabled={isSending && sourceType !== undefined}
          placeholder={t('messaging2point0.label.typeMessage', 'Type message')}
          endAdornment={
            sourceType !== Media.PDF &&
            sourceType !== Media.CAMERA && (
              <IconButton testID="attachmentIcon" onPress={onIconClick ?? chooseSource}>
                <Icon>{icon}</Icon>
              </IconButton>
            )
          }
          containerStyle={chatInputStyles.field}
          inputContainerStyle={chatInputStyles.box}
          style={chatInputStyles.text}
        />
        <IconButton
          testID="sendMessageButton"
          color="contained"
          disabled={!canSend}
          onPress={() => attempt('send', send)}
          style={chatInputStyles.send}
        >
          <Icon>send</Icon>
        </IconButton>
      </View>
      <AttachOptionsSheet
        show={isChoosing}
        onClose={(type) => {
          setChoosing(false);
          if (type) afterSheet.start(() => attempt('capture', () => capture(type)));
        }}
      />
    </View>
  );
}

/** Covers the end of the list while messages have arrived out of sight. */
function UnreadMessagesOverlay({ onPress }: { onPress: () => void }) {
  const t = useTranslate();
  const count = useChatState(({ activeConversation: { showOverlayButton, totalUnreadCount } }) =>
    showOverlayButton ? totalUnreadCount : 0,
  );
  if (count <= 0) return null;
  const words =
    count > 1
      ? t('messaging2point0.unreadMessages', 'unread messages')
      : t('messaging2point0.unreadMessage', 'unread message');
  return (
    <View style={chatInputStyles.overlay}>
      <Button
        testID="overlayActionId"
        variant="outlined"
        onPress={onPress}
        containerStyle={chatInputStyles.overlayButton}
      >
        {`${count} ${words}`}
      </Button>
    </View>
  );
}

/** `onClose` gets the chosen source, if any. */
function AttachOptionsSheet({ show, onClose }: { show: boolean; onClose: (type?: Media) => void }) {
  const t = useTranslate();
  const entry = (title: string, icon: string, type: Media) => ({
    title,
    icon: <Icon>{icon}</Icon>,
    onPress: () => onClose(type),
  });
  return (
    <BottomSheet
      rounded
      testID="setShowAttachOptionID"
      open={show}
      onClose={onClose}
      menuItemList={[
        entry(t('messaging2point0.menu.camera', 'Camera'), 'camera-alt', Media.CAMERA),
        entry(t('messaging2point0.menu.gallery', 'Gallery'), 'photo', Media.PICTURE),
        entry(t('messaging2point0.menu.pdf', 'PDF'), 'picture-as-pdf', Media.PDF),
      ]}
    />
  );
}

const chatInputStyles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    paddingHorizontal: 16,
    paddingTop: 4,
    paddingBottom: 12,
  },
  field: { flex: 1, minWidth: 0 },
  /** Five lines. */
  text: { maxHeight: 130 },
  box: { maxHeight: 134 },
  send: { width: 46, height: 46, borderRadius: 23 },
  draft: { marginBottom: 4, marginHorizontal: 16 },
  overlay: {
    position: 'absolute',
    start: 0,
    end: 0,
    bottom: '100%',
    marginBottom: 10,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  overlayButton: { borderRadius: 24, boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)' },
});
