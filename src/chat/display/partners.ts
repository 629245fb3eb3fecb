import { getConversationId } from '../formats/conversationItems';
import { ConversationType, gdpr } from '../state/chatCodes';
import type { Contact, ConversationItem } from '../state/chatTypes';
import type { ActiveContacts } from '../state/conversationsState';

export interface Partner {
  /** Absent while the phone does not know the name. */
  name?: string;
  isRemoved: boolean;
}

/** Whether the directory has come whole: only then has a person who is missing in it left the organisation. */
export const isDirectoryWhole = ({
  lastSync,
  loading,
}: Pick<typeof ActiveContacts, 'lastSync' | 'loading'>) => lastSync > 0 && !loading;

/**
 * The other side of a conversation. A person without a name counts as removed only if the directory is whole: until
 * then the name may still come.
 */
export function partnerOf(item: ConversationItem, contact: Contact | undefined, isWhole: boolean): Partner {
  const { name, nick_name, publisher_id, chat_type } = item;
  const known = contact?.name || name || `${item.firstName ?? ''} ${item.lastName ?? ''}`.trim();
  if (name === gdpr.userUnKnown || known === gdpr.userUnKnown)
    return { name: gdpr.userUnKnown, isRemoved: true };
  if (known || chat_type === ConversationType.GROUP) return { name: known || undefined, isRemoved: false };
  if (isWhole && getConversationId(item)) return { name: gdpr.userUnKnown, isRemoved: true };
  const isTheirs = publisher_id === getConversationId(item);
  return { name: (isTheirs && nick_name) || undefined, isRemoved: false };
}
