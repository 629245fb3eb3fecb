import { MessageState } from 'component-kit/chat/messageTypes';
import { getMessageStatus } from '@/chat/display/messageLabels';
import type { DateSection } from '@/chat/display/messageSections';
import { messageStatusCode } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { getLoginId } from '@/chat/state/chatUser';
import type { ConversationsState } from '@/chat/state/conversationsState';
import { holdsMessage } from '../message/messageFacts';

/** One line of a conversation: a day, or a message. The pictures of a batch are one message. */
export type MessageRow =
  { key: string; day: string; message?: undefined } | { key: string; message: ChatRow };

/** The days and their messages in reading order, the oldest first. */
export function toMessageRows(
  sections: readonly Pick<DateSection, 'day' | 'title' | 'data'>[],
): MessageRow[] {
  const rows: MessageRow[] = [];
  for (const { day, title, data } of sections) {
    const shown = data.filter((message) => !isHidden(message));
    // A batch has the same key while its pictures arrive.
    for (const message of shown)
      rows.push({ key: (message.images?.length && message.group_id) || message.msg_id, message });
    if (shown[0]) rows.push({ key: `day ${day}`, day: title });
  }
  return rows.reverse();
}

const isHidden = (message: ChatRow) => Number(message.delete_status) > 0 && message.from_id !== getLoginId();

/** The row of a message, or of one of its pictures; -1 when there is none. */
export function getMessageIndex(rows: readonly MessageRow[], id: string | null | undefined): number {
  return id ? rows.findLastIndex(({ message }) => message && holdsMessage(message, id)) : -1;
}

/** The ids of received messages in this row that the driver has not read yet. A batch has one for each picture. */
export function unreadIdsOf({ message }: MessageRow, ownId: string): string[] {
  if (!message || message.from_id === ownId) return [];
  const parts = message.images?.length ? message.images : [message];
  return parts.flatMap(({ msg_id, msg_status = messageStatusCode.SENT }) => {
    const status = getMessageStatus(msg_status);
    return msg_id && (status === MessageState.DELIVERED || status === MessageState.SENT) ? [msg_id] : [];
  });
}

/** The message to which the button of the unread messages leads: the first after the last read one. */
export function findFirstUnread(chat: ConversationsState): string | undefined {
  const { activeGroup, activeConversation, newMessageOverlay, user } = chat;
  const newest = activeGroup.chats.slice(0, (newMessageOverlay.lastUnreadMessageIndex ?? 0) + 2);
  const lastRead = newest.findIndex(
    ({ msg_status, from_id }) => msg_status === messageStatusCode.READ && from_id !== user.id,
  );
  return lastRead < 0 ? activeConversation.unreadMsgId?.[0] : newest[lastRead - 1]?.msg_id;
}
