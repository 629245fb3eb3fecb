import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useCallback, useEffect, useState } from 'react';
import { messagingInstance } from '@/chat/service/messagingInstance';
import type { ChatRow } from '@/chat/state/chatTypes';
import { setFavoriteChatFromList } from '@/chat/traffic/favourites';
import { PageNames } from '@/core/pages/PageNames';
import { onNetworkChange } from '@/platform/device/network';
import { onReplyPress } from '../compose/sendMessageToSdk';
import { FavoriteSnackbar } from '../favorites/FavoriteSnackbar';
import {
  type BubblePosition,
  chatMessageOptions,
  MessageOption,
  MessageOptionsMenu,
  type ReplyData,
  type SelectOption,
} from '../message/MessageOptionsMenu';
import { attempt, useChatState } from '../parts/chatHooks';
import { useChatNavigation } from '../parts/chatStack';
import { aboveInputBar } from '../parts/snackbars';

interface PressedMessage {
  message: ChatRow;
  position: BubblePosition;
  reply: ReplyData;
}

/**
 * The options of a message on the chat page. A long press opens them; `overlays` draws them, and what a choice opens.
 */
export function useMessageOptions() {
  const t = useTranslate();
  const navigation = useChatNavigation();
  const group = useChatState(({ activeGroup }) => activeGroup.group);
  const [pressed, setPressed] = useState<PressedMessage>();
  const [switched, setSwitched] = useState<ChatRow>();
  const close = useCallback(() => setPressed(undefined), []);
  const openOptions = useCallback(
    (message: ChatRow, position: BubblePosition, _index: number, reply: ReplyData) => {
      setPressed({ message, position, reply });
      setSwitched(undefined);
    },
    [],
  );
  useEffect(() => onNetworkChange(({ isConnected }) => isConnected || close()), [close]);

  const run = (option: MessageOption, message: ChatRow, reply?: ReplyData) => {
    switch (option) {
      case MessageOption.recall: {
        const ids = message.images?.flatMap(({ msg_id }) => msg_id ?? []) ?? [];
        return messagingInstance.unsendMessage({
          jid: group.jid,
          msgIds: ids.length > 0 ? ids : [message.msg_id],
        });
      }
      case MessageOption.favorite:
        return setFavoriteChatFromList(
          message,
          group.jid,
          group.id,
          (isDone) => isDone && setSwitched(message),
        );
      case MessageOption.info:
        return navigation.navigate(PageNames.InfoPage, { item: message });
      case MessageOption.reply: {
        const content = {
          text: reply?.text,
          conversationId: message.conversation_id,
          messageId: message.msg_id,
        };
        return reply && onReplyPress(content, reply.type, reply.userName);
      }
    }
  };
  const select: SelectOption = (...choice) => {
    close();
    void attempt('onOptionSelect', () => run(...choice));
  };

  const overlays = (
    <>
      {pressed && (
        <MessageOptionsMenu
          options={chatMessageOptions(group.type, pressed.message, select, t, pressed.reply)}
          config={pressed.position}
          onClose={close}
        />
      )}
      <FavoriteSnackbar item={switched} setItem={setSwitched} bottom={aboveInputBar} />
    </>
  );
  return { openOptions, isOpen: pressed !== undefined, overlays };
}
