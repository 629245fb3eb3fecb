/** What the service reports of messages, over the connection or by a push. */
import { PageIds } from '@/core/pages/PageIds';
import { onceRestored, store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { currentAppState } from '@/platform/lifecycle/appState';
import { favouriteMarks, noteChange } from '../cache/meanwhile';
import { findStoredIds } from '../cache/messageRows';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { getMessagingDbReference, inChatTurn, togetherInChatTurn } from '../cache/messagingv2DbHelper';
import { applyMessageStatus, saveReceiveChatToDB, updateSendDBStatus } from '../cache/storeMessages';
import { chatLog, inBackground } from '../chatLog';
import {
  getActiveConversationUnreadCount,
  isNotificationPresentForMessage,
  showNewMessageSnackBar,
  updateNewMessagesCount,
} from '../display/newMessageNotices';
import { formatReceiveChat, formatReceiveRecentChat, toReadable } from '../formats/messageFormats';
import { MessageType, messageStatusCode } from '../state/chatCodes';
import { unreadCountOf } from '../state/chatListUpdaters';
import type { ConversationRow } from '../state/chatTypes';
import { chatState, getLoginId, lineOf, watchChatUser } from '../state/chatUser';
import { saveChatToRedux } from '../state/messagingReduxHelper';
import { messagingV2Actions as actions } from '../state/messagingV2Actions';
import type { ChatEvent, ChatMessage, FavouriteEvent, StatusEvent } from '../state/serviceTypes';
import { MessagingSender } from '../traffic/directory';
import { syncConversations } from '../traffic/sync';

const { SENT, DELIVERED, READ } = messageStatusCode;

export async function updateChatStatus(event: ChatEvent): Promise<unknown> {
  switch (event.msgType) {
    case MessageType.ACKNOWLEDGE:
      return handleAcknowledge(event);
    case MessageType.DELIVERED:
      return storeStatus(toStatusEvent(event, DELIVERED));
    case MessageType.SEEN:
      return storeStatus(toStatusEvent(event, READ));
    case MessageType.RECEIVED:
      return handleReceivedMessage(event);
    case MessageType.CARBON_SENT_MESSAGE:
      return handleReceivedMessage(event, false, false);
    case MessageType.COMPOSING:
    case MessageType.GONE:
      return noteTyping(event.fromUserId ?? '', event.msgType);
    case MessageType.RECALL:
      return handleUnsend(event);
    default:
      return undefined;
  }
}

/**
 * Milliseconds after which a person no longer counts as typing. The service reports a person who goes on typing again
 * and again.
 */
const typingLimit = 10_000;
const typingEnds = new Map<string, ReturnType<typeof setTimeout>>();

function noteTyping(fromUserId: string, msgType: string): void {
  clearTimeout(typingEnds.get(fromUserId));
  store.dispatch(actions.updateTypingStatus({ fromUserId, msgType }));
  if (msgType !== MessageType.COMPOSING) return;
  typingEnds.set(
    fromUserId,
    setTimeout(() => noteTyping(fromUserId, MessageType.GONE), typingLimit),
  );
}

export async function handleAcknowledge(event: ChatEvent): Promise<void> {
  if (event.type === MessageType.UNSEND) await handleUnsend(event);
  if (event.type === MessageType.ACKNOWLEDGE) await updateSendDBStatus(toStatusEvent(event, SENT), true);
  if (event.type !== MessageType.SEEN) return;
  const stored = await storeStatus(toStatusEvent(event, READ, 0));
  // Its page of the history is still to come, and the list has counted it as unread.
  if (stored && !stored.has(event.msgId ?? '')) renewCounts();
}

/**
 * With the last message all before it are read, and a driver who answers must not wait for each of them. Resolves with
 * the ids of those that the phone has. In one turn: a page of the history in between would mark a message as read
 * without counting it.
 */
const storeStatus = togetherInChatTurn(async (reported: readonly StatusEvent[]) => {
  // The cache refuses a broken one, and the others with it.
  const events = reported.filter(isMessage);
  const db = await getMessagingDbReference();
  const ids = events.map(({ msgId }) => msgId);
  const stored = db ? await findStoredIds(db, ids) : new Set<string>();
  await applyMessageStatus(events);
  return stored;
});

let renewing: Promise<unknown> | undefined;

/** Several messages are often read at once. A list that is under way notices the later ones by itself. */
function renewCounts(): void {
  renewing ??= syncConversations().finally(() => (renewing = undefined));
  inBackground('renewCounts', renewing);
}

function toStatusEvent(event: ChatEvent, msgStatus: number, unreadCount?: number): StatusEvent {
  const { fromUserId = '', msgId = '', publisherId, timestamp } = event;
  return { fromUserId, msgId, publisherId, timestamp, msgStatus, unreadCount };
}

/**
 * Resolves when the saved state is back. A push may wake the app before that, and rows without a known driver would
 * belong to nobody.
 */
const whenRestored = () => new Promise<void>(onceRestored);
const isRestored = () => store.getState()._persist.rehydrated;

const isMessage = (event: ChatEvent): event is ChatMessage =>
  typeof event.msgId === 'string' && typeof event.fromUserId === 'string';

interface Arrival {
  message: ChatMessage;
  conversationId: string;
  fromPush: boolean;
  countUnread: boolean;
}

/** Stores a new message and tells the driver of it. Never rejects. */
export async function handleReceivedMessage(
  received: ChatEvent,
  fromPush = false,
  countUnread = true,
): Promise<void> {
  if (received.name) return;
  try {
    if (fromPush && !isRestored()) await whenRestored();
    if (!isMessage(received)) throw new Error('It is no message');
    const message = toReadable(received, Date.now() * 1000);
    if (!getLoginId()) throw new Error('There is no chat user');
    const isSameUser = watchChatUser();
    const isCarbon = message.msgType === MessageType.CARBON_SENT_MESSAGE;
    const conversationId = (isCarbon && message.toUserId) || message.fromUserId;
    const arrival = { message: { ...message, conversationId }, conversationId, fromPush, countUnread };
    const news = await storeArrivals(arrival);
    if (!news?.includes(arrival) || !isSameUser()) return;
    if (!isCarbon && !fromPush) announce(message, conversationId);
    const isFirst = news.find((other) => other.conversationId === conversationId) === arrival;
    if (isFirst && !chatState().contacts.users.some(({ id }) => id === conversationId))
      await MessagingSender(conversationId);
  } catch (error) {
    chatLog.error('exception occurred while handling received message | ', failureText(error));
  }
}

/** Stores the messages that have arrived together, and resolves with those that are new. */
const storeArrivals = togetherInChatTurn(async (arrivals: readonly Arrival[]) => {
  const isSameUser = watchChatUser();
  const db = await getMessagingDbReference();
  const ids = arrivals.map(({ message }) => message.msgId);
  const stored = db ? await findStoredIds(db, ids) : new Set();
  const news = arrivals.filter((_, index) => !stored.has(ids[index]) && ids.indexOf(ids[index]!) === index);
  for (const id of new Set(news.map(({ conversationId }) => conversationId))) {
    const ofOne = news.filter(({ conversationId }) => conversationId === id);
    if (isSameUser()) await storeReceived(id, ofOne);
  }
  // A push may have brought a message before. Its time comes only with the event from the service.
  const known = arrivals.filter((arrival) => !arrival.fromPush && !news.includes(arrival));
  const toEvent = ({ message, conversationId }: Arrival) => ({
    ...message,
    fromUserId: conversationId,
    publisherId: message.fromUserId,
  });
  if (isSameUser()) await applyMessageStatus(known.map(toEvent), true);
  return news;
});

async function storeReceived(conversationId: string, arrivals: readonly Arrival[]): Promise<void> {
  noteChange(conversationId, ...arrivals.map(({ message }) => message.msgId));
  if (chatState().typing[conversationId]) noteTyping(conversationId, MessageType.GONE);
  store.dispatch(actions.sdkDataSyncState(conversationId));
  // Somebody new has no line in the list that could count, until the messages are stored.
  let unreadCount = unreadCountOf(lineOf(conversationId));
  const rows = arrivals.map(({ message, countUnread }) => {
    const marks = markOnView(message);
    if (countUnread || marks) unreadCount += 1;
    const chat = { ...formatReceiveChat(message), ...marks };
    const recent = { ...formatReceiveRecentChat(message), ...marks, unreadCount };
    saveChatToRedux(conversationId, chat, recent);
    return { chat, recent };
  });
  const chats = rows.map(({ chat }) => chat);
  await saveReceiveChatToDB(conversationId, chats, rows.at(-1)!.recent);
}

/** Gives the marks of a message whose conversation is on view, and nothing for any other. */
function markOnView(message: ChatMessage) {
  const { activeGroup, conversationPageID, chatScrollOffsetPosition, groups } = chatState();
  const open = activeGroup.group;
  if (message.fromUserId !== open.id || conversationPageID !== PageIds.ChatPage) return undefined;
  handleUnreadMessagesForActiveGroup(
    chatScrollOffsetPosition,
    message,
    open.id,
    currentAppState(),
    groups,
    open,
  );
  return { msgStatus: DELIVERED, view_file: 1 };
}

/** Counts a message of the open conversation as unread. Gives the unread count that its line in the list had before. */
export function handleUnreadMessagesForActiveGroup(
  scrollOffset: number,
  { msgId }: Pick<ChatMessage, 'msgId'>,
  openId: string,
  appState: string,
  conversations: readonly ConversationRow[],
  openConversation: { id: string },
): number {
  if (appState === 'active') {
    store.dispatch(
      scrollOffset
        ? actions.newUnreadMessages({
            count: 1,
            messageId: msgId,
            showOverlayMessage: true,
            conversationReferenceId: '',
          })
        : actions.updateConversationMsgCount({ count: 0, addCountValue: 1 }),
    );
  }
  return getActiveConversationUnreadCount(openId, conversations, { group: openConversation });
}

function announce(message: ChatMessage, conversationId: string): void {
  const { conversationPageID, activeGroup } = chatState();
  const notify = () => inBackground('newMessageNotification', isNotificationPresentForMessage(message));
  // The app stays connected for some seconds after the driver has left it, and until then the service sends no push.
  if (currentAppState() !== 'active') notify();
  else if (store.getState().mainNavigation.visiblePageId !== PageIds.Conversations) {
    showNewMessageSnackBar(message);
  } else if (conversationPageID === PageIds.ChatPage && activeGroup.group.id !== conversationId) {
    notify();
  }
}

/** `msgId` may name several messages, separated by commas. Never rejects. */
export async function handleUnsend(event: ChatEvent): Promise<void> {
  const { fromUserId = '', msgType } = event;
  try {
    if (!isRestored()) await whenRestored();
    await inChatTurn(async () => {
      for (const msgId of (event.msgId ?? '').split(',')) {
        const recall = { fromUserId, msgId, msgType };
        noteChange(msgId, fromUserId);
        await store.dispatch(thunks.lowerUnreadCount([recall], false));
        await Promise.all([
          store.dispatch(thunks.deleteChatMessage(recall)),
          store.dispatch(thunks.deleteRecentChatMessage(recall)),
          store.dispatch(
            thunks.updateFavoritesData(
              { conversation_id: fromUserId, msg_id: msgId },
              false,
              fromUserId,
              true,
            ),
          ),
        ]);
        // Only the messages of others have counted as unread.
        if (msgType !== MessageType.RECALL) continue;
        updateNewMessagesCount(fromUserId, false);
        if (fromUserId !== chatState().activeGroup.group.id) continue;
        const info = {
          count: -1,
          messageId: msgId,
          conversationReferenceId: fromUserId,
          recallMessage: true,
        };
        store.dispatch(actions.newUnreadMessages(info));
      }
      await store.dispatch(thunks.rereadList());
    });
    inBackground('syncConversations', syncConversations(false));
  } catch (error) {
    chatLog.error('handle Un-send | exception | ', failureText(error));
  }
}

export async function updateFavoriteStatus(event: FavouriteEvent): Promise<void> {
  await inChatTurn(() => {
    noteChange(favouriteMarks);
    return store.dispatch(thunks.favoriteChatMessage(event));
  });
}
