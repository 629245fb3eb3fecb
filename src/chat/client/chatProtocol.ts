/** What goes over the web socket between the app and the chat service of `services/chat`, as JSON. */
import type { MessageBody } from '../state/chatTypes';
import type { ChatProfile, ChatResult, HistoryRequest } from './ChatClient';

/** The calls, each with its fields. The first on a socket is `login`. */
export interface ChatCalls {
  login: { username: string; password: string };
  ping: object;
  setUserProfile: ChatProfile;
  getRecentChats: object;
  getDataRetentionPolicyData: object;
  getChatMessages: HistoryRequest;
  getMessageById: { msgId: string };
  getGroupParticipants: { jid: string };
  getAllFavouriteMessages: object;
  sendMessage: { jid: string; msgId: string; msgBody: MessageBody };
  sendSeenStatus: { jid: string; msgId: string };
  sendTypingStatus: { jid: string; typing: boolean };
  deleteMessagesForEveryone: { jid: string; msgIds: readonly string[] };
  setUnreadConversation: { jid: string; unread: boolean };
  updateFavouriteStatus: { jid: string; msgId: string; favourite: boolean };
}

export type CallFrame = { call: number; operation: keyof ChatCalls; fields: object };
export type AnswerFrame = { call: number; result: ChatResult<unknown> };

/** An event with a `number` is repeated at every connection until the app has answered with a `HandledFrame`. */
export type EventFrame = {
  listener: 'messageListener' | 'favouriteMessageListener' | 'gdprListener' | 'connectionListener';
  record: object;
  number?: number;
};
export type HandledFrame = { handled: number };

/** The answer to `login` with credentials that the service does not know. */
export const unknownCredentials = 401;
