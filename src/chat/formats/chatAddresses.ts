/** The service knows people and groups by addresses; state and cache keep their plain ids. */
import { findEnvironment, type MessagingConfig } from '@/core/environments/environments';
import { store } from '@/core/store/store';
import { ConversationType } from '../state/chatCodes';
import type { ConversationAddress } from '../state/chatTypes';
import { lineOf } from '../state/chatUser';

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

/** Takes an address or an id, and gives the id. */
export const getUserIdFromJid = (jid = ''): string => jid.split('@')[0] ?? '';

export function addressOf(id: string, type: ConversationType = ConversationType.DIRECT): ConversationAddress {
  return { id, jid: formatUserIdToJid(id, type), type };
}

export function getDataRetentionLastUpdatedTime(conversationId: string): string {
  return lineOf(conversationId)?.data_retention_last_updated ?? '';
}

/** Where an attachment is downloaded. The address holds the chat token: it must not be saved. */
export function generateFileUrl(fileToken: string | null | undefined, userToken: string): string {
  const parts = (fileToken ?? '').split('/');
  // The file token comes with the message, and must not lead to another place than the media.
  if (!fileToken || parts.includes('..')) return '';
  return `${getMessagingConfig()?.api_url}/media/${parts.map(encodeURIComponent).join('/')}?mf=${userToken}`;
}

/** The address with the renewed token. */
export const withUserToken = (fileUrl: string, userToken: string): string =>
  fileUrl.replace(/\?mf=.*/, () => `?mf=${userToken}`);
