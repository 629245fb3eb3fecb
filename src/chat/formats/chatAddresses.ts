/** The service knows people and groups by addresses; state and cache keep their plain ids. */
import { findEnvironment, type MessagingConfig } from '@/core/environments/environments';
import { store } from '@/core/store/store';
import { ConversationType } from '../state/chatCodes';
import type { ConversationAddress, ConversationItem } from '../state/chatTypes';
import { chatState } from '../state/chatUser';

export function getMessagingConfig(): MessagingConfig | undefined {
  return (store.getState().config.environment ?? findEnvironment(undefined)).messagingConfig;
}

const chatHost = () => getMessagingConfig()?.host ?? '';

export function formatUserIdToJid(id = '', type: ConversationType = ConversationType.DIRECT): string {
  const host = chatHost();
  if (!id || id.includes(host)) return id;
  return type === ConversationType.DIRECT ? `${id}@${host}` : `${id}@mix.${host}`;
}

export const formatGroupIdToJid = (id?: string): string => formatUserIdToJid(id, ConversationType.GROUP);

/** An id stays as it is. */
export const getUserIdFromJid = (jid = ''): string => jid.split('@')[0] ?? '';

export function addressOf(id: string, type: ConversationType = ConversationType.DIRECT): ConversationAddress {
  return { id, jid: formatUserIdToJid(id, type), type };
}

export function getChatType(item: ConversationItem | undefined): ConversationType {
  return (item?.conversation_id && item.chat_type) || ConversationType.DIRECT;
}

export function getConversationId(item: ConversationItem | undefined): string | undefined {
  return item?.conversation_id ?? item?.id;
}

export function getDataRetentionLastUpdatedTime(conversationId: string): string {
  return (
    chatState().groups.find((row) => row.conversation_id === conversationId)?.data_retention_last_updated ??
    ''
  );
}

/** Where an attachment is downloaded. The address holds the chat token: it must not be saved. */
export function generateFileUrl(fileToken: string | null | undefined, userToken: string): string {
  if (!fileToken) return '';
  // The file token comes with the message, and must not lead to another path.
  return `${getMessagingConfig()?.api_url}/media/${encodeURIComponent(fileToken)}?mf=${userToken}`;
}
