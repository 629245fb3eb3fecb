/*
 * Gathers the chat operations of the session, traffic and push modules into one object, so that
 * callers depend on a single import. Many entries are those functions themselves; others turn an
 * object of named values into the positional arguments of the function behind them. The result of
 * init decides whether runChat goes on to log in, connect or sign out former users, so it comes
 * before those calls. Fetching group members also writes to the cache and the state.
 */
import { store } from '@/core/store/store';
import type { ReadMark } from '../cache/markRows';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { inBackground, logOutcome } from '../chatLog';
import { chatClient } from '../client/currentClient';
import { getMessagingConfig } from '../formats/chatAddresses';
import type { ChatRow, ConversationAddress, Participant, UnreadRequest } from '../state/chatTypes';
import { watchChatUser } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { syncContacts } from '../traffic/directory';
import { favoriteChat } from '../traffic/favourites';
import { sendMessage } from '../traffic/sending';
import {
  fetchGroupParticipants,
  markAsRead,
  setTypingStatus,
  unreadConversation,
} from '../traffic/serviceCalls';
import { syncConversations, syncData, syncFavorites, syncMessages } from '../traffic/sync';
import { configuration } from './chatListeners';
import { getDecryptedMessage } from './pushedMessages';
import { recallMessages } from './recallMessages';
import { connect, disconnect, login, logout, reconnect } from './session';

interface FavoriteRequest {
  jid: string;
  msgId: string;
  favorite: boolean;
  item: ChatRow;
  id: string;
}

/** The chat's functions for its screens and the rest of the app. All its state is in the slice. */
export const messagingInstance = {
  /** Resolves with whether the client is ready. */
  async init(): Promise<boolean> {
    return logOutcome('initialize', await chatClient().initialize(configuration(getMessagingConfig())));
  },
  login,
  logout,
  connect,
  disconnect,
  reconnect,

  syncData,
  syncContacts,
  syncConversations,
  syncFavorites,
  syncMessages,

  sendMessage,
  // The caller gets no promise, unlike with the entries below, so it cannot wait for the mark to
  // be stored or sent.
  markAsRead: (mark: ReadMark): void => inBackground('markAsRead', markAsRead(mark)),
  updateTyping: ({ jid, typing }: { jid: string; typing: boolean }) => setTypingStatus(jid, typing),
  unsendMessage: ({ jid, msgIds }: { jid: string; msgIds: readonly string[] }) => recallMessages(jid, msgIds),
  favoriteMessage: ({ jid, msgId, favorite, item, id }: FavoriteRequest, openFirst = false) =>
    favoriteChat(jid, msgId, favorite, item, id, openFirst),
  unreadChat: ({ id, jid, status, queueId }: UnreadRequest) => unreadConversation(id, jid, status, queueId),
  decryptMessage: getDecryptedMessage,

  /** Fetches the members of a group, and stores them with its line in the list. */
  async getParticipants(group: Pick<ConversationAddress, 'id' | 'jid'>): Promise<Participant[]> {
    // Must be taken before the fetch: if the driver changes while it runs, the answer is dropped
    // and the caller gets an empty list.
    const isSameUser = watchChatUser();
    const participants = await fetchGroupParticipants(group);
    if (!isSameUser()) return [];
    // Not awaited, so the state and the caller get the members without waiting for the database.
    inBackground('setParticipantsData', store.dispatch(thunks.setParticipantsData(participants, group.id)));
    store.dispatch(messagingV2Actions.updateRecenGrouptChat({ participants, fromUserId: group.id }));
    return participants;
  },
};
