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

/** The user whose messages the cache holds and the screens show; empty when nobody is signed in. */
export const getLoginId = (): string => getLoginUser().id;

/** Whether the driver is registered with the chat service since his sign-in. */
export const isRegistered = (): boolean => chatState().sdkSyncState.registered;

export const getConnection = (): Connection | undefined => getLoginUser().connection;

export const isSDKConnected = (): boolean => getConnection() === Connection.CONNECTED;

/** Whether both the device has its network and the chat its connection. */
export const isChatReachable = ({ conversations, device }: RootState = store.getState()): boolean =>
  conversations.user.connection === Connection.CONNECTED && device.isConnected === true;

export const getNickName = (): string | undefined => store.getState().auth.user?.name;

/**
 * Returns a function that tells whether the chat user is still the same. An answer for one driver must not reach the
 * next.
 */
export function watchChatUser(): () => boolean {
  const id = getLoginId();
  return () => getLoginId() === id;
}
