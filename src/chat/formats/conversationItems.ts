/** A conversation is a line of the list or, until it has one, a contact. */
import { ConversationType } from '../state/chatCodes';
import type { ConversationItem } from '../state/chatTypes';

export function getChatType(item: ConversationItem | undefined): ConversationType {
  return (item?.conversation_id && item.chat_type) || ConversationType.DIRECT;
}

export function getConversationId(item: ConversationItem | undefined): string | undefined {
  return item?.conversation_id ?? item?.id;
}
