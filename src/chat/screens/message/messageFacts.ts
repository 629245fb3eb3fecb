import type { Translate } from 'component-kit/i18n/TranslateContext';
import { shallowEqual } from 'react-redux';
import { generateMediaObject, isMediaMessage } from '@/chat/formats/pictureRecords';
import { ConversationType } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { chatState, getLoginId } from '@/chat/state/chatUser';

/** Questions that the screens ask about a message. The pictures of a batch are one message with several ids. */

export const isFavorite = ({ favourite_status }: ChatRow): boolean => Number(favourite_status) > 0;

export function holdsMessage(message: ChatRow, id: string | null | undefined): boolean {
  return (
    Boolean(id) && (message.msg_id === id || (message.images?.some(({ msg_id }) => msg_id === id) ?? false))
  );
}

/** A picture that arrived while its conversation was open has no picture record yet. */
export function withPictures(message: ChatRow): ChatRow {
  if (!isMediaMessage(message.msg_type) || message.images?.length) return message;
  return { ...message, images: [generateMediaObject(message)] };
}

/**
 * Gathering the batches makes a new object of every message. A bubble is drawn again only when its message has changed.
 */
export function isSameMessage(
  { images: pictures = [], ...one }: ChatRow,
  { images = [], ...other }: ChatRow,
): boolean {
  return (
    shallowEqual(one, other) &&
    pictures.length === images.length &&
    pictures.every((picture, index) => shallowEqual(picture, images[index]))
  );
}

/** The name that a reply shows for the author of the quoted message. */
export function replyLabel(message: ChatRow, t: Translate): string {
  if (message.from_id === getLoginId()) return t('messaging2point0.label.you', 'You');
  const name =
    message.chat_type === ConversationType.GROUP ? message.nick_name : chatState().conversation.name;
  return name || message.nick_name || '';
}
