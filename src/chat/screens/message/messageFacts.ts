import type { Translate } from 'component-kit/i18n/TranslateContext';
import { shallowEqual } from 'react-redux';
import { generateMediaObject, isMediaMessage } from '@/chat/formats/pictureRecords';
import { ConversationType } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { chatState, getLoginId } from '@/chat/state/chatUser';

/** What the screens ask of a message. The pictures of a batch are one message with several ids. */

export const isFavorite = ({ favourite_status }: ChatRow): boolean => Number(favourite_status) > 0;

export function holdsMessage(message: ChatRow, id: string | null | undefined): boolean {
  return (
    Boolean(id) && (message.msg_id === id || (message.images?.some(({ msg_id }) => msg_id === id) ?? false))
  );
}

/** A picture that arrived while its conversation was open comes without its record. */
export function withPictures(message: ChatRow): ChatRow {
  if (!isMediaMessage(message.msg_type) || message.images?.length) return message;
  return { ...message, images: [generateMediaObject(message)] };
}

/**
 * Every message is a new object after the batches were gathered; a bubble is drawn again only when its message has
 * changed.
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

/** What a reply calls the author of the message that it answers. */
export function replyLabel(message: ChatRow, t: Translate): string {
  if (message.from_id === getLoginId()) return t('messaging2point0.label.you', 'You');
  const name =
    message.chat_type === ConversationType.GROUP ? message.nick_name : chatState().conversation.name;
  return name || message.nick_name || '';
}
