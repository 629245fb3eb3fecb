/** The calls of the chat service, apart from sending and favourites. */
import { store } from '@/core/store/store';
import { newUuid } from '@/core/utils/uuid';
import { getLastSyncTimeStamp } from '../cache/loginRows';
import { type ReadMark, selectReadMarks } from '../cache/markRows';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { storeReadMark } from '../cache/storeMessages';
import { chatLog, inBackground, logOutcome } from '../chatLog';
import type { ChatResult } from '../client/ChatClient';
import { chatClient } from '../client/currentClient';
import { toReadable } from '../formats/messageFormats';
import {
  type ConversationType,
  MessagingEnabler,
  messagingController,
  SDKQueueType,
  StatusCode,
  UserRole,
} from '../state/chatCodes';
import type { ChatRow, ConversationAddress, Participant, ReplyDraft } from '../state/chatTypes';
import { chatState, isSDKConnected, watchChatUser } from '../state/chatUser';
import { replyDefaultState } from '../state/conversationsState';
import { updateReduxQueue } from '../state/messagingReduxHelper';
import type { ChatMessage, RecentChat } from '../state/serviceTypes';

/** The list is fetched from the beginning of time. */
export const currentTimestamp = 0;

export type ReplyPreview = Pick<ReplyDraft, 'text' | 'messageId' | 'messageFrom' | 'name'>;

/**
 * Turns a failed call into an empty page. Use `askForChats` where a failure must not look like the
 * end of the history.
 */
export const fetchSDKChats = async (address: ConversationAddress, since = 0): Promise<ChatMessage[]> =>
  (await askForChats(address, since)) ?? [];

/** One page of the history, from `since` (seconds) or the last complete sync on. Nothing when the call has failed. */
export async function askForChats(
  address: ConversationAddress,
  since = 0,
): Promise<ChatMessage[] | undefined> {
  // The stored sync time is divided by 1000 to match the seconds of `since`, and rounded to a
  // whole number: 1_700_000_000_500 becomes 1_700_000_001. A `since` of 0 also lands here, so it
  // cannot ask for the whole history.
  const timestamp = since || Math.round((await getLastSyncTimeStamp()) / 1000);
  if (!since) chatLog.debug('previous conversation sync time is 0 | checking in db | found | ', timestamp);
  const result = await chatClient().getChatMessages({
    toJid: address.jid,
    timestamp,
    position: 'up',
    lastRowId: address.rowId,
    limit: messagingController.sdkChatFetchLimit,
  });
  // A successful answer without data gives an empty page, a failed one gives undefined.
  // `syncMessages` depends on the difference: it takes an empty page as the end of the history,
  // but leaves its progress alone on undefined.
  return logOutcome('getChatMessages', result)
    ? (result.data ?? []).map((message) => toReadable(message))
    : undefined;
}

/**
 * An empty `recentChats` is ambiguous by itself, so `isSuccess` tells an account without
 * conversations from a failed call.
 */
export async function fetchSDKRecentChat(): Promise<{ recentChats: RecentChat[]; isSuccess: boolean }> {
  const isSameUser = watchChatUser();
  const result = await chatClient().getRecentChats(currentTimestamp);
  // An answer that arrives after the user has changed counts as a failure, so that one user's list
  // never reaches another. The outcome is logged in either case.
  const isSuccess = logOutcome('getRecentChats', result) && isSameUser();
  return { recentChats: ((isSuccess && result.data) || []).map((message) => toReadable(message)), isSuccess };
}

/**
 * Fetches the whole recent list to read one count. Undefined means there was no connection; 0 can
 * also mean that the fetch failed or that the list lacks the conversation.
 */
export async function getActiveConversationUnreadMsgCountFromSDK(
  id = chatState().activeGroup.group.id,
): Promise<number | undefined> {
  if (!isSDKConnected()) return void chatLog.debug(' | SDK not connected');
  const { recentChats } = await fetchSDKRecentChat();
  return recentChats.find(({ fromUserId }) => fromUserId === id)?.unreadCount ?? 0;
}

export async function fetchGroupParticipants(
  address: Pick<ConversationAddress, 'jid'>,
): Promise<Participant[]> {
  const result = await chatClient().getGroupParticipants(address.jid);
  // The outcome is only logged. Callers cannot tell a failed call without data from a group
  // without participants.
  logOutcome('Participants', result);
  return result.data?.participants ?? [];
}

export async function markChatRead(jid: string, msgId: string): Promise<void> {
  if (jid && msgId) logOutcome('markChatRead', await chatClient().sendSeenStatus(jid, msgId));
}

/** Reports the message as read. Without a connection the receipt waits in the cache. */
export async function markAsRead(mark: ReadMark): Promise<void> {
  // Stored before the connection is checked, so that `getMarkAsReadMessages` can still find the
  // receipt if it cannot go out now.
  await storeReadMark(mark);
  if (isSDKConnected()) await markChatRead(mark.jid, mark.msgId);
}

/** Sends the waiting receipts. */
export async function getMarkAsReadMessages(): Promise<void> {
  // Resolves once the receipts are handed over, without waiting for the service's answers.
  for (const { jid, msgId } of await selectReadMarks()) inBackground('markAsRead', markChatRead(jid, msgId));
}

export async function setTypingStatus(jid: string, typing = false): Promise<ChatResult> {
  const result = await (typing ? chatClient().sendTypingStatus(jid) : chatClient().sendTypingGoneStatus(jid));
  logOutcome('setTypingStatus', result);
  return result;
}

/** Recalls messages at the service. They go from the device when the service reports the recall. */
export async function deleteChat(jid: string, msgIds: readonly string[]): Promise<ChatResult> {
  // A refusal is logged and returned as a result, so a caller that cares has to look at
  // `statusCode`.
  const result = await chatClient().deleteMessagesForEveryone(jid, msgIds);
  logOutcome('deleteChat', result);
  return result;
}

/**
 * Marks a conversation as read or unread. Without a connection the mark shows at once, and the request waits in the
 * queue. `queueId`: the request is in the queue already.
 */
export async function unreadConversation(
  id: string,
  jid: string,
  mark: boolean | number,
  queueId?: string | null,
): Promise<{ isSuccess: boolean; statusCode: number }> {
  const isSameUser = watchChatUser();
  if (!isSDKConnected()) chatLog.debug(' | SDK not connected');
  // Called even without a connection, because the status code alone decides what follows: success
  // sets the mark, ERROR sets it and may queue the request, and any other code changes nothing.
  const { statusCode } = await chatClient().setUnreadConversation(jid, mark);
  const isSuccess = logOutcome('setUnreadConversation', { statusCode });
  const hasToWait = statusCode === StatusCode.ERROR;
  if ((isSuccess || hasToWait) && isSameUser()) {
    // A replayed request brings its `queueId`, so another ERROR leaves the existing entry waiting
    // instead of adding a second one. `replay` takes the entry out after a success.
    if (hasToWait && !queueId) {
      updateReduxQueue({ id, jid, status: mark, queue: true, queueId: newUuid() }, SDKQueueType.UNREAD);
    }
    await store.dispatch(thunks.updateRecentChatReadStatus(id, mark));
  }
  // `isSuccess` is false for a request that was just queued, although its mark already shows.
  return { isSuccess, statusCode };
}

/**
 * While the setting is off, the driver's own messages get the Dispatcher role too.
 */
const roleOf = (authorId: string | undefined, userId: string): UserRole =>
  MessagingEnabler.isNewTextBubbleColorUpdateEnabled && authorId === userId
    ? UserRole.Driver
    : UserRole.Dispatcher;

/** The part of a quoted message that the reply shows. */
export async function FetchMessageById(
  chats: readonly ChatRow[],
  msgId: string,
  userId: string,
  chatType: ConversationType,
): Promise<ReplyPreview> {
  // The rows at hand are searched first, and the service is asked only for a message that is not
  // among them.
  const row = chats.find(({ msg_id }) => msg_id === msgId);
  if (!row) {
    chatLog.debug('No message found with the given ID');
    return FetchMessageByIdFromSdk(msgId, chatType, userId);
  }
  chatLog.debug('FetchMessageById ', msgId);
  return {
    text: row.message ?? '',
    messageId: msgId,
    messageFrom: roleOf(row.from_id, userId),
    name: row.nick_name ?? '',
  };
}

export async function FetchMessageByIdFromSdk(
  msgId: string,
  chatType: ConversationType,
  userId: string,
): Promise<ReplyPreview> {
  const result = await chatClient().getMessageById(msgId, chatType);
  // A failed call or a missing message gives the shared default object, which callers must not
  // modify.
  if (!logOutcome('FetchMessageByIdFromSdk', result) || !result.data) return replyDefaultState;
  const { msgBody, publisherId } = result.data;
  return {
    text: msgBody.message ?? '',
    messageId: result.data.msgId,
    messageFrom: roleOf(publisherId, userId),
    name: msgBody.nickName ?? '',
  };
}
