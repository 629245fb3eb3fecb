import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { Connection } from './chatCodes';
import type { ConversationRow } from './chatTypes';
import type { ChatUser, ConversationsState } from './conversationsState';

export const chatState = (): ConversationsState => store.getState().conversations;

/** A conversation's line in the list. */
export const lineOf = (conversationId: string): ConversationRow | undefined =>
  chatState().groups.find(({ conversation_id }) => conversation_id === conversationId);

export const getLoginUser = (): ChatUser => chatState().user;

/** Whose messages the cache holds and the screens show; empty when nobody is signed in. */
export const getLoginId = (): string => getLoginUser().id;

/** Whether the chat service has taken the driver since he signed in. */
export const isRegistered = (): boolean => chatState().sdkSyncState.registered;

export const getConnection = (): Connection | undefined => getLoginUser().connection;

export const isSDKConnected = (): boolean => getConnection() === Connection.CONNECTED;

/** The device has its network, and the chat its connection. */
export const isChatReachable = ({ conversations, device }: RootState = store.getState()): boolean =>
  conversations.user.connection === Connection.CONNECTED && device.isConnected === true;

export const getNickName = (): string | undefined => store.getState().auth.user?.name;

/**
 * Gives a question for later: is the chat still that of the driver of now? What was asked for one driver must not
 * reach the next.
 */
export function watchChatUser(): () => boolean {
  const id = getLoginId();
  return () => getLoginId() === id;
}
