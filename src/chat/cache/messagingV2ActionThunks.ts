/** Moves data between the cache and the state: each thunk runs one operation, and then says what the cache holds. */
import type { UnknownAction } from 'redux';
import type { DbHelper } from '@/core/database/DbHelper';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { chatLog, inBackground } from '../chatLog';
import { addressOf } from '../formats/chatAddresses';
import { getConversationId } from '../formats/conversationItems';
import { toMilliseconds } from '../formats/timeUnits';
import { ConversationType, gdpr, messagingController } from '../state/chatCodes';
import type { ChatRow, Contact, ConversationAddress, ConversationRow, Participant } from '../state/chatTypes';
import { chatState, watchChatUser } from '../state/chatUser';
import { messagingV2Actions as actions } from '../state/messagingV2Actions';
import type {
  ChatMessage,
  DownloadEvent,
  FavouriteEvent,
  FavouriteMessage,
  MessageReference,
  RecallEvent,
  RecentChat,
  StatusEvent,
  UploadEvent,
} from '../state/serviceTypes';
import { noRange, type PageRange } from './comparePage';
import * as list from './conversationRows';
import { insertLoginUserToDB, type LoginUser } from './loginRows';
import * as marks from './markRows';
import * as messages from './messageRows';
import { getMessagingDbReference, inChatTurn, initMessagingV2Db } from './messagingv2DbHelper';
import { insertContactsToDB, insertParticipantsToDB } from './peopleRows';

/** Resolves with whether the operation was done. */
type CacheThunk = AppThunk<Promise<boolean>>;

/**
 * Runs `operation` on the cache of the state, and does nothing while there is none. `openFirst` opens the cache if need
 * be: the service reports everything only once, also to an app that has only just started.
 */
function cacheThunk<Result>(
  name: string,
  operation: (db: DbHelper) => Promise<Result>,
  afterwards?: (result: Result, dispatch: AppDispatch) => UnknownAction | undefined,
  openFirst = false,
): CacheThunk {
  return async (dispatch, getState) => {
    const isSameUser = watchChatUser();
    const db = openFirst ? await getMessagingDbReference() : getState().conversations.db;
    if (!db || !isSameUser()) return false;
    const result = await operation(db);
    if (result instanceof Error || !isSameUser()) return false;
    chatLog.info(`messagingV2ActionThunks | ${name} |`, 'success');
    const action = afterwards?.(result, dispatch);
    if (action) dispatch(action);
    return true;
  };
}

/** Writes all events at once: after a night there are many. */
function applyAll<Event extends MessageReference>(
  name: string,
  events: readonly Event[],
  write: (db: DbHelper, event: Event) => Promise<void>,
  toAction?: (event: Event) => UnknownAction,
): CacheThunk {
  return cacheThunk(
    name,
    (db) =>
      db.inTransaction(async (batch) => {
        for (const event of events) await write(batch, event);
      }),
    (_, dispatch) => {
      if (toAction) for (const event of events) dispatch(toAction(event));
      return undefined;
    },
    true,
  );
}

/** Messages of one conversation must not appear in another that the driver is looking at. */
function isAnotherOpen(id: string): boolean {
  const open = getConversationId(chatState().conversation);
  return !!open && open !== id;
}

/** Only the state knows that a person was removed, and the driver must not be invited to write to that person again. */
function keepRemovedNames(rows: ConversationRow[]): ConversationRow[] {
  const removed = chatState().groups.filter(({ name }) => name === gdpr.userUnKnown);
  return rows.map((row) =>
    removed.some(({ conversation_id }) => conversation_id === row.conversation_id)
      ? { ...row, name: gdpr.userUnKnown, nick_name: gdpr.userUnKnown }
      : row,
  );
}

let lastOpening = 0;

function getChats(
  conversationId: string,
  type: ConversationType = ConversationType.DIRECT,
  participants: Participant[] = [],
): AppThunk<Promise<unknown>> {
  return (dispatch) => {
    lastOpening += 1;
    const opening = lastOpening;
    const show = (rows: ChatRow[]) =>
      opening === lastOpening
        ? actions.setChats(addressOf(conversationId, type), rows, participants)
        : undefined;
    const read = (db: DbHelper) => messages.getChatsData(db, conversationId);
    return inChatTurn(() => dispatch(cacheThunk('getChats', read, show, true)));
  };
}

/** Reads the open conversation's messages again, and leaves its menu and members as they are. */
function refreshOpenChats(conversationId: string): CacheThunk {
  return cacheThunk(
    'refreshOpenChats',
    (db) => messages.getChatsData(db, conversationId),
    (rows) =>
      chatState().activeGroup.group.id === conversationId ? actions.setActiveGroupChats(rows) : undefined,
  );
}

/** Shows the conversation list as the cache holds it. */
const rereadList = (): CacheThunk =>
  cacheThunk(
    'rereadList',
    (db) => list.getRecentChatsData(db),
    (rows) => (rows.length > 0 ? actions.setConversations(keepRemovedNames(rows)) : undefined),
    true,
  );

function getFavoritesData(conversationId: string): AppThunk<Promise<unknown>> {
  const thunk = cacheThunk(
    'getFavoritesData',
    (db) => marks.getFavoritesData(db, conversationId),
    (rows) => (isAnotherOpen(conversationId) ? undefined : actions.setFavorites(rows)),
    true,
  );
  // Waits its turn: the messages of a conversation that is being opened come with an empty list of favourites.
  return (dispatch) => inChatTurn(() => dispatch(thunk));
}

/** Only a stored page of the history, which has a range, says how far the history is known. */
function setChatsData(
  chats: readonly ChatMessage[],
  conversationId: string,
  openFirst = false,
  reload?: Pick<ConversationAddress, 'id' | 'type'>,
  range: PageRange | null = noRange,
): CacheThunk {
  const { sdkChatFetchLimit, pending, completed } = messagingController;
  const status = chats.length === sdkChatFetchLimit ? pending : completed;
  return cacheThunk(
    'setChatsData',
    (db) =>
      range
        ? messages.insertHistoryToDB(db, chats, conversationId, range)
        : messages.insertChatsToDB(db, chats, conversationId),
    (_, dispatch) => {
      if (reload && !isAnotherOpen(reload.id))
        inBackground('getChats', dispatch(getChats(reload.id, reload.type)));
      if (!range) return undefined;
      return actions.conversationSyncUpdate({
        status,
        conversationId,
        rowId: chats.at(-1)?.rowId,
        oldest: toMilliseconds(chats.at(-1)?.timestamp),
        newest: toMilliseconds(chats[0]?.timestamp),
      });
    },
    openFirst,
  );
}

function updateFavoritesData(
  ...[row, add, conversationId, openFirst = false]:
    | [row: ChatRow, add: boolean, conversationId: string, openFirst?: boolean]
    | [
        row: Pick<ChatRow, 'conversation_id' | 'msg_id'>,
        add: false,
        conversationId: string,
        openFirst?: boolean,
      ]
): CacheThunk {
  if (add)
    return cacheThunk(
      'updateFavoritesData | add',
      (db) => marks.addFavoritesToDB(db, row),
      undefined,
      openFirst,
    );
  return cacheThunk(
    'updateFavoritesData | removed',
    (db) => marks.removeFavoritesToDB(db, row),
    (_, dispatch) => void inBackground('getFavoritesData', dispatch(getFavoritesData(conversationId))),
    openFirst,
  );
}

function getSearchConversations(text: string): AppThunk {
  return (dispatch, getState) => {
    const wanted = text.toLowerCase();
    const holds = (part: string | null | undefined) =>
      typeof part === 'string' && part.toLowerCase().includes(wanted);
    const hits = getState().conversations.activeGroup.chats.flatMap(({ msg_id, message, caption }, index) =>
      holds(message) || (caption && holds(caption))
        ? [{ index, msg_id, message: message || caption || '' }]
        : [],
    );
    if (hits.length === 0) dispatch(actions.showSnackBar(true));
    dispatch(actions.searchConversationResults(hits, text));
  };
}

export const messagingV2ActionThunks = {
  initMessgingV2Db: (): AppThunk<Promise<DbHelper | undefined>> => async (dispatch) => {
    const db = await initMessagingV2Db(true);
    dispatch(actions.setMessagingDB(db));
    return db;
  },
  getChats,
  refreshOpenChats,
  rereadList,
  getFavoritesData,
  getSearchConversations,
  setChatsData,
  updateFavoritesData,

  setLoginData: (user: LoginUser) =>
    cacheThunk('setLoginData', (db) => insertLoginUserToDB(db, user), undefined, true),
  setContactData: (users: readonly Contact[]) =>
    cacheThunk('setContactData', (db) => insertContactsToDB(db, users)),
  setParticipantsData: (members: readonly Participant[], conversationId: string) =>
    cacheThunk('setParticipantsData', (db) => insertParticipantsToDB(db, members, conversationId)),
  setFavoritesData: (favourites: readonly FavouriteMessage[]) =>
    cacheThunk('setFavoritesData', (db) => marks.insertFavoritesToDB(db, favourites)),
  markOnlyFavorites: (favourites: readonly FavouriteMessage[]) =>
    cacheThunk('markOnlyFavorites', (db) => marks.markOnlyFavorites(db, favourites)),
  setMessagesData: (bodies: readonly messages.MessageRecord[], openFirst = false) =>
    cacheThunk('setMessagesData', (db) => messages.insertMessagesToDB(db, bodies), undefined, openFirst),
  setMediaData: (medias: readonly messages.MediaRecord[], openFirst = false) =>
    cacheThunk('setMediaData', (db) => messages.insertMessageMediaToDB(db, medias), undefined, openFirst),
  updateMediaData: (upload: UploadEvent) =>
    cacheThunk('updateMediaData', (db) => messages.updateDBMediaData(db, upload)),
  updateMediaDownload: (download: DownloadEvent) =>
    cacheThunk('updateMediaDownload', (db) => messages.updateDBMediaDownload(db, download)),

  setRecentChatsData: (recents: readonly RecentChat[], reread = true, openFirst = false) =>
    cacheThunk(
      'setRecentChatsData',
      (db) => list.insertRecentChatsToDB(db, recents, reread),
      (rows) => rows && actions.setConversations(keepRemovedNames(rows)),
      openFirst,
    ),
  updateMessageStatus: (events: readonly StatusEvent[], withTime = false) =>
    applyAll(
      'updateMessageStatus',
      events,
      (db, event) => messages.updateDBMessageStatus(db, event, withTime),
      (event) => actions.updateSentMessageStatus(event, withTime),
    ),
  updateRecentChatStatus: (events: readonly StatusEvent[]) =>
    applyAll('updateRecentChatStatus', events, list.updateDBChatStatus, actions.updateRecentChatStatus),
  deleteEmptyLines: (listed: readonly RecentChat[]) =>
    cacheThunk('deleteEmptyLines', (db) => list.deleteEmptyLines(db, listed), undefined, true),
  lowerUnreadCount: (messages: readonly MessageReference[], isRead: boolean) =>
    applyAll('lowerUnreadCount', messages, (db, message) => list.lowerUnreadCount(db, message, isRead)),
  updateRecentChatReadStatus: (conversationId: string, mark: boolean | number) =>
    cacheThunk(
      'updateRecentChatReadStatus',
      (db) => list.updateDBChatReadStatus(db, conversationId, mark),
      () => actions.setUnreadConversation(conversationId, mark),
    ),
  deleteChatMessage: (event: RecallEvent) =>
    cacheThunk(
      'deleteChatMessage',
      (db) => messages.deleteDBMessage(db, event),
      () => actions.deleteChat(event),
      true,
    ),
  deleteRecentChatMessage: (event: RecallEvent) =>
    cacheThunk(
      'deleteRecentChatMessage',
      (db) => list.deleteDBRecentChatStatus(db, event),
      () => actions.deleteRecentChat(event),
      true,
    ),
  favoriteChatMessage: (event: FavouriteEvent) =>
    cacheThunk(
      'favoriteChatMessage',
      (db) => messages.favoriteDBMessage(db, event),
      () => actions.favoriteChat(event),
    ),
};
