/** What the screens say about a message. */
import { MessageState } from 'component-kit/chat/messageTypes';
import type { Translate } from 'component-kit/i18n/TranslateContext';
import type { ReadMark } from '../cache/markRows';
import { formatUserIdToJid } from '../formats/chatAddresses';
import { isMediaMessage } from '../formats/pictureRecords';
import { MessageBodyType, MessageGroupStatus } from '../state/chatCodes';
import type { ChatRow, ConversationRow } from '../state/chatTypes';

export interface RecentMessage {
  message: string;
  sender?: string;
  icon?: 'image' | 'document';
  infoMessage?: boolean;
}

/** The last message in a conversation's line; null for a kind that the app does not know. */
export function formatRecentMessage(
  row: ConversationRow,
  user: { id: string },
  t: Translate,
): RecentMessage | null {
  if (row.msg_type === MessageGroupStatus.UPDATE_GROUP_PROFILE) {
    const message = t('messaging2point0.message.info.addedParticipant', '{{user}} added a participant', {
      user: t('messaging2point0.label.you', 'You'),
    });
    return { message, infoMessage: true };
  }
  const sender = formatSender(row.publisher_id, user.id, t);
  if (row.msg_type === MessageBodyType.TEXT) return { message: getFormattedText(row.message), sender };
  if (!isMediaMessage(row.msg_type)) return null;
  return row.msg_type === MessageBodyType.IMAGE
    ? {
        icon: 'image',
        message: getFormattedText(t('messaging2point0.label.sharedImage', 'Shared a image')),
        sender,
      }
    : { icon: 'document', message: getFormattedText(documentLabel(row, t)), sender };
}

/** A document that is no PDF goes by its name. The service's own name for a file may have no ending. */
const documentLabel = ({ fileName }: ConversationRow, t: Translate): string =>
  fileName && /\.(?!pdf$)\w{1,5}$/i.test(fileName)
    ? fileName
    : t('messaging2point0.label.sharedPDF', 'Shared a pdf');

function formatSender(publisherId: string | undefined, userId: string, t: Translate): string {
  if (!publisherId) return '';
  return `${publisherId === userId ? t('messaging2point0.label.you', 'You') : publisherId}: `;
}

export function getFormattedText(text: string | null | undefined): string {
  return (text ?? '')
    .replaceAll('&nbsp;', '')
    .replaceAll('&amp;', '&')
    .replace(/\r\n|\r|\n/g, '&nbsp;&nbsp;');
}

/** By the number that the service has for each. */
const states = [
  MessageState.SENT,
  MessageState.DELIVERED,
  MessageState.READ,
  MessageState.SENDING,
  MessageState.FAILED,
];

export const getMessageStatus = (code: number | undefined) => states[code ?? 0] ?? MessageState.SENT;

export function getReadParams(msgId: string | undefined, row: ChatRow): ReadMark {
  return {
    jid: formatUserIdToJid(row.conversation_id, row.chat_type),
    msgId: msgId || row.msg_id,
    conversation_id: row.conversation_id,
  };
}
