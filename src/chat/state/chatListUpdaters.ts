/**
 * How the lists of the slice change. A row that does not change stays the same object, so that it is not drawn again.
 */
import { getTime, toMilliseconds } from '../formats/timeUnits';
import { chatDeleteTypes, MessageType } from './chatCodes';
import type { ChatRow, ConversationRow, Participant, ReplyDraft } from './chatTypes';
import type { mediaPreviewFiles, SyncDetail } from './conversationsState';
import { statesBefore } from './messageProgress';
import type {
  DownloadEvent,
  FavouriteEvent,
  RecallEvent,
  RecentChat,
  StatusEvent,
  TypingEvent,
  UploadEvent,
} from './serviceTypes';

type Chats = ChatRow[] | undefined;
type Groups = ConversationRow[] | undefined;

function changeRows<Row>(
  rows: Row[] = [],
  isMeant: (row: Row) => boolean,
  change: (row: Row) => Partial<Row>,
): Row[] {
  return rows.some(isMeant) ? rows.map((row) => (isMeant(row) ? { ...row, ...change(row) } : row)) : rows;
}

const changeMessage = (rows: Chats, id: string, fields: Partial<ChatRow>) =>
  changeRows(
    rows,
    (row) => row.msg_id === id,
    () => fields,
  );

const changeConversation = (
  rows: Groups,
  id: string | undefined,
  change: (row: ConversationRow) => Partial<ConversationRow>,
) => changeRows(rows, (row) => row.conversation_id === id, change);

/**
 * Applies an event to the messages. An acknowledged message takes the service's time, and with it its place among the
 * others.
 */
export function updatedChats(rows: Chats, event: StatusEvent, acknowledged = false): ChatRow[] {
  const timestamp = toMilliseconds(event.timestamp);
  const changed = changeRows(
    rows,
    (row) => row.msg_id === event.msgId,
    (row) => ({
      ...(statesBefore(event.msgStatus).includes(row.msg_status) && { msg_status: event.msgStatus }),
      ...(acknowledged && timestamp > 0 && { timestamp, created_at: getTime(timestamp) }),
    }),
  );
  const isInOrder = changed.every((row, index) => newestFirst(changed[index - 1] ?? row, row) <= 0);
  return isInOrder ? changed : [...changed].sort(newestFirst);
}

/** `created_at` has only seconds, and messages that have waited for the network are all acknowledged within one. */
function newestFirst(a: ChatRow, b: ChatRow): number {
  if (a.created_at !== b.created_at) return a.created_at > b.created_at ? -1 : 1;
  return toMilliseconds(b.timestamp) - toMilliseconds(a.timestamp);
}

export const updateUnsendChat = (rows: Chats, { msgId }: { msgId: string }): ChatRow[] =>
  (rows ?? []).filter((row) => row.msg_id !== msgId);

export const updateFavoriteChat = (rows: Chats, event: FavouriteEvent) =>
  changeMessage(rows, event.msgId, { favourite_status: event.favouriteStatus });

export const updateMediaFileUrl = (rows: Chats, event: UploadEvent) =>
  changeMessage(rows, event.messageId, { file_url: event.fileToken });

export const updatedDownloadStatus = (rows: Chats, event: DownloadEvent) =>
  changeRows(
    rows,
    (row) => row.conversation_id === event.conversation_id && row.msg_id === event.msg_id,
    () => ({ local_path: event.local_path, is_downloaded: event.is_downloaded }),
  );

export const updateViewFileStatus = (rows: Chats) =>
  changeRows(
    rows,
    (row) => row.view_file !== 0,
    () => ({ view_file: 0 }),
  );

export const clearFavoritesViewFlag = updateViewFileStatus;

export const updatedGroupStatus = (rows: Groups, event: StatusEvent) =>
  changeRows(
    rows,
    (row) => row.conversation_id === event.fromUserId && row.msg_id === event.msgId,
    () => ({
      msg_status: event.msgStatus,
      ...(event.unreadCount !== undefined && { unread_count: event.unreadCount }),
    }),
  );

/** The fields of a conversation's line that come from its last message. */
export function formatToDBRecentChat(recent: RecentChat): Partial<ConversationRow> {
  return {
    created_at: recent.createdAt,
    delete_status: recent.deleteStatus,
    message: recent.msgBody.message,
    msg_id: recent.msgId,
    msg_status: recent.msgStatus,
    msg_type: recent.msgBody.message_type,
    nick_name: recent.msgBody.nickName,
    profile_status: recent.profileUpdatedStatus,
    publisher_id: recent.publisherId,
    timestamp: recent.timestamp,
    to_user_id: recent.toUserId,
    unread_count: recent.unreadCount,
  };
}

export const updateRecentChatMessage = (rows: Groups, recent: RecentChat) =>
  changeConversation(rows, recent.conversationId ?? recent.fromUserId, () => formatToDBRecentChat(recent));

export const updateUnreadConversation = (rows: Groups, id: string | undefined, flag: 0 | 1) =>
  changeConversation(rows, id, () => ({ unread_conversation: flag }));

export const updateRecentChatReadStatus = (rows: Groups, mark: { id: string; status: boolean | number }) =>
  updateUnreadConversation(rows, mark.id, mark.status ? 1 : 0);

export const updateUnreadRecentChatCount = (rows: Groups, id: string, count: number) =>
  changeConversation(rows, id, () => ({ unread_count: Math.max(0, count) }));

export const resetUnreadRecentChatCount = (rows: Groups, id: string) =>
  updateUnreadRecentChatCount(rows, id, 0);

export const updateUnsendRecentChat = (rows: Groups, event: RecallEvent) =>
  changeConversation(rows, event.fromUserId, (row) => ({
    delete_status:
      row.msg_id === event.msgId ? chatDeleteTypes.chatRecall : chatDeleteTypes.defaultDeleteStatus,
    ...(event.msgType === MessageType.RECALL && { unread_count: Math.max(0, unreadCountOf(row) - 1) }),
  }));

/** Stores the members in their group's line. The other lines lose theirs. */
export const updatedGroupChat = (rows: Groups, group: { fromUserId: string; participants: Participant[] }) =>
  (rows ?? []).map((row) => ({
    ...row,
    participants: row.conversation_id === group.fromUserId ? group.participants : [],
  }));

export const unreadCountOf = (row: ConversationRow | undefined): number => Number(row?.unread_count) || 0;

export const updateConversationCount = (rows: Groups): number =>
  (rows ?? []).filter((row) => unreadCountOf(row) > 0).length;

export const updateWhosTyping = (typing: Record<string, boolean> | undefined, event: TypingEvent) => ({
  ...typing,
  [event.fromUserId]: event.msgType === MessageType.COMPOSING,
});

export const updateMediaFiles = (preview: typeof mediaPreviewFiles, event: DownloadEvent) => ({
  ...preview,
  images: changeRows(
    preview.images,
    (image) => image.msg_id === event.msg_id,
    (image) => ({ downloaded: 1, localPath: event.local_path, url: event.local_path ?? image.url }),
  ),
});

/** Notes the progress in a conversation's history. `newest` never goes back, since later pages are older. */
export function syncHelper(details: SyncDetail[] = [], detail: SyncDetail): SyncDetail[] {
  const isSame = (known: SyncDetail) => known.conversationId === detail.conversationId;
  const newest = (known: SyncDetail) => Math.max(known.newest ?? 0, detail.newest ?? 0);
  return details.some(isSame)
    ? details.map((known) => (isSame(known) ? { ...known, ...detail, newest: newest(known) } : known))
    : [...details, detail];
}

/** A conversation has at most one draft. */
export function updateReplyDrafts(reply: ReplyDraft, drafts: ReplyDraft[] = []): ReplyDraft[] {
  const others = drafts.filter((draft) => draft.conversationId !== reply.conversationId);
  return reply.delete ? others : [...others, reply];
}
