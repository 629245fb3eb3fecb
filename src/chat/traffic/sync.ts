/**
 * Brings the cache up to date with the service: conversation list, favourites and history. Deletes messages that have
 * grown too old.
 */
import { store } from '@/core/store/store';
import { CHATS_TABLE, FAVORITES_TABLE, MEDIA_TABLE, RECENT_CHAT_TABLE } from '../cache/chatSchema';
import { noRange, type PageRange } from '../cache/comparePage';
import { updateSyncTimeStamp } from '../cache/loginRows';
import { favouriteMarks, watchChanges } from '../cache/meanwhile';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { dataCleanup, getMessagingDbReference, inChatTurn } from '../cache/messagingv2DbHelper';
import { saveChatToDB } from '../cache/storeMessages';
import { chatLog, inBackground } from '../chatLog';
import { chatClient } from '../client/currentClient';
import { getConversationId } from '../formats/conversationItems';
import { firstMicroseconds, toMilliseconds } from '../formats/timeUnits';
import { ConversationType, messagingController, syncTypes } from '../state/chatCodes';
import type { ConversationAddress } from '../state/chatTypes';
import { chatState, isSDKConnected, lineOf, watchChatUser } from '../state/chatUser';
import { messagingV2Actions as actions } from '../state/messagingV2Actions';
import type { ChatMessage, FavouriteMessage, RecentChat } from '../state/serviceTypes';
import { askForFavorites, saveFavoritesToDB } from './favourites';
import { recallWithdrawn } from './sending';
import { askForChats, fetchSDKRecentChat } from './serviceCalls';

const isDirect = ({ chatType }: RecentChat) => chatType === ConversationType.DIRECT;

export async function syncData(): Promise<void> {
  chatLog.debug('Messaging | syncing Data: ');
  await Promise.all([syncConversations(), syncFavorites()]);
}

/** Renews the conversation list, and resolves with whether it is stored. `flag` is for the log only. */
export async function syncConversations(flag = true): Promise<boolean> {
  if (!isSDKConnected()) {
    chatLog.debug('sync Conversations | SDK not connected');
    return false;
  }
  chatLog.debug('sync Conversations | ', flag);
  return (await renewList()) !== undefined;
}

/** Fetches and stores the service's list. Resolves with nothing if either fails. */
async function renewList(): Promise<RecentChat[] | undefined> {
  const isSameUser = watchChatUser();
  const hasChanged = watchChanges();
  const { recentChats, isSuccess } = await fetchSDKRecentChat();
  const direct = recentChats.filter(isDirect);
  const range = { ...noRange, hasChanged };
  const isStored =
    isSuccess &&
    (recentChats.length === 0 || (await saveChatToDB(direct, true, undefined, null, false, range)));
  if (!isSameUser()) return undefined;
  // Something has happened to a conversation since the list was asked for: its counts may be old.
  if (isStored && direct.some(({ fromUserId }) => hasChanged(fromUserId))) return renewList();
  if (isStored) {
    // Later changes come over the connection by themselves.
    if (!chatState().sdkSyncState.isListCurrent) direct.forEach(askForMissed);
    store.dispatch(actions.sdkDataSyncState(true, syncTypes.recentConversations));
    return recentChats;
  }
  // Without any list, the driver has to be told.
  if (!chatState().sdkSyncState.recentChat && isSDKConnected())
    store.dispatch(actions.sdkDataSyncState(true, syncTypes.sdkApiFailed));
  return undefined;
}

/** Milliseconds in which a message can still be recalled, or read on another device. */
export const lookBack = 86_400_000;
/** Seconds. 0 would stand for the last sync. */
const sinceEver = 1;

/**
 * Fetches the history anew if it has changed of late: events that another device of the driver has taken are not
 * reported again. The pages go from the newest message down to a day before the time up to which the history was whole.
 */
function askForMissed({ fromUserId, timestamp }: RecentChat): void {
  const newest = toMilliseconds(timestamp);
  const known = syncDetailOf(fromUserId)?.newest ?? 0;
  if (newest > known || newest > Date.now() - lookBack) askAgain(fromUserId, newest);
}

const syncDetailOf = (id: string) =>
  chatState().sdkSyncState.conversationsSyncDetails.find(({ conversationId }) => conversationId === id);

/** Has the newest page of a conversation fetched again, and then the missing ones below it. */
export function askAgain(conversationId: string, newest?: number): void {
  const { pending, completed } = messagingController;
  const known = syncDetailOf(conversationId);
  const since = known?.status === completed ? known.newest : known?.since;
  const page = { rowId: undefined, oldest: undefined };
  store.dispatch(actions.conversationSyncUpdate({ status: pending, conversationId, newest, since, ...page }));
}

export async function syncFavorites(): Promise<FavouriteMessage[] | undefined> {
  if (!isSDKConnected()) return void chatLog.debug('syncFavorites | SDK not connected');
  const hasChanged = watchChanges();
  const favourites = await askForFavorites();
  if (!favourites) return undefined;
  const isOvertaken = await inChatTurn(async () => {
    if (hasChanged(favouriteMarks)) return true;
    await store.dispatch(thunks.markOnlyFavorites(favourites));
    await saveFavoritesToDB(favourites);
    // Marks from another device show in the open conversation, too.
    const { id } = chatState().activeGroup.group;
    if (id) await store.dispatch(thunks.refreshOpenChats(id));
    return false;
  });
  return isOvertaken ? syncFavorites() : favourites;
}

/**
 * Fetches one page of a conversation's history, which is wanted from `start` (seconds) on. Resolves with whether it is stored; if not,
 * the progress stays as it was. `keep`: the open conversation is read again. `updateTime`: later pages begin where this
 * one ends.
 */
export async function syncMessages(
  conversation: ConversationAddress,
  keep = false,
  updateTime = false,
  start = 0,
): Promise<boolean> {
  if (!isSDKConnected()) {
    chatLog.debug('syncMessages | SDK not connected');
    return false;
  }
  const isSameUser = watchChatUser();
  const hasChanged = watchChanges();
  const { id, jid, rowId } = conversation;
  const before = rowId ? syncDetailOf(id)?.oldest : undefined;
  // Without a limit in time: the last messages may be old, and a recall is noticed only between two messages of a page.
  const page = await askForChats(conversation, sinceEver);
  if (!page || !isSameUser()) return false;
  store.dispatch(actions.sdkDataSyncState(id));
  // Meanwhile the history has to be fetched again from its newest message: this page is no longer the next.
  if (rowId && syncDetailOf(id)?.rowId !== rowId) return true;
  recallWithdrawn(jid, page);
  const range = { ...rangeOf(page, id), before, hasChanged };
  if (!(await saveChatToDB(page, false, conversation, null, keep, range))) return false;
  if (page.length === 0 || timeOfOldest(page) < start * 1000) noteEnd(conversation, page);
  if (updateTime) await updateSyncTimeStamp();
  return true;
}

/** The part of the history that the page covers. The service may give fewer messages than it could, and none of a group. */
function rangeOf(page: readonly ChatMessage[], id: string): PageRange {
  const after = timeOfOldest(page);
  return after && lineOf(id)?.chat_type !== ConversationType.GROUP ? { after } : noRange;
}

/** Skips messages whose time cannot be read; 0 if there is no other. */
const timeOfOldest = (page: readonly ChatMessage[]): number =>
  toMilliseconds(page.findLast(({ timestamp }) => timestamp)?.timestamp);

function noteEnd({ id, jid, type, rowId }: ConversationAddress, page: readonly ChatMessage[]): void {
  // Only while no conversation is open: messages go to its address, which must not change while the driver writes.
  if (page.length === 0 && !getConversationId(chatState().conversation))
    store.dispatch(actions.setChats({ id, jid, type }, []));
  store.dispatch(
    actions.conversationSyncUpdate({ status: messagingController.completed, conversationId: id, rowId }),
  );
}

/** Runs at every connection: renews the list, and deletes messages that may not be kept any longer. */
export async function checkForDataRetentionExpiry(): Promise<void> {
  if (!isSDKConnected()) return chatLog.debug(' | SDK not connected');
  const policy = await chatClient().getDataRetentionPolicyData();
  chatLog.debug('data_retention | sdk response | ', policy);
  if (!chatState().sdkSyncState.registered || !isSDKConnected()) return;
  const recentChats = (await renewList()) ?? [];
  const days = Number.parseInt(String(policy.data?.daysCount), 10);
  for (const { fromUserId, data_retention_last_updated: since } of recentChats) {
    if (!since) continue;
    const cutOff = new Date(since.replaceAll(' ', 'T'));
    inBackground(
      'deleteMsgFromDatabase',
      deleteMsgFromDatabase(fromUserId, cutOff.setDate(cutOff.getDate() - days)),
    );
  }
}

/** The tables with their column for the conversation, and their time in the unit of the cut-off. */
const tablesOfConversation = [
  [CHATS_TABLE, 'conversation_id', 'timestamp'],
  [MEDIA_TABLE, 'conversationId', 'timestamp'],
  [FAVORITES_TABLE, 'conversation_id', `iif(timestamp >= ${firstMicroseconds}, timestamp / 1000, timestamp)`],
  // In microseconds, and so always after the cut-off: the line stays in the list when its messages have grown too old.
  [RECENT_CHAT_TABLE, 'conversation_id', 'timestamp'],
] as const;

/** Deletes a conversation from the cache. With `cutOff` (milliseconds), deletes only rows that are not newer. */
export async function deleteMsgFromDatabase(
  conversationId: string,
  cutOff?: number | '' | null,
): Promise<void> {
  // The policy could not be read: nothing is deleted.
  if (Number.isNaN(cutOff)) return;
  const db = await getMessagingDbReference();
  if (!db) return;
  for (const [table, column, time] of tablesOfConversation) {
    if (typeof cutOff !== 'number') await dataCleanup(db, table, `${column} = ?`, [conversationId]);
    else await dataCleanup(db, table, `${column} = ? and ${time} <= ?`, [conversationId, cutOff]);
  }
}
