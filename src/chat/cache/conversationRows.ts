/** The conversation list in the cache. */
import type { DbHelper } from '@/core/database/DbHelper';
import { formatGroupIdToJid } from '../formats/chatAddresses';
import { ConversationType, chatDeleteTypes, messageStatusCode } from '../state/chatCodes';
import type { ConversationRow } from '../state/chatTypes';
import { getLoginId } from '../state/chatUser';
import type { MessageReference, RecentChat, StatusEvent } from '../state/serviceTypes';
import {
  CHATS_TABLE,
  CONVERSATION_TABLE,
  MEDIA_TABLE,
  MESSAGES_TABLE,
  OFFLINE_MARK_AS_READ_TABLE,
  RECENT_CHAT_TABLE,
} from './chatSchema';
import { dataCleanup, inColumns, insertIntoDB, selectRows, timestampOrEmpty } from './messagingv2DbHelper';

interface Group {
  groupId: string;
  groupImage?: string;
  groupName?: string;
  itemId?: string;
  userType?: string;
  timestamp?: number;
}

/**
 * Fields of a conversation's last message: `l` is the newest stored message, `r` the conversation's line in the list.
 */
const ofLastMessage = {
  created_at: ['l.created_at', 'r.created_at'],
  delete_status: ['l.delete_status', 'r.delete_status'],
  msg_id: ['l.msg_id', 'r.msg_id'],
  msg_status: ['l.msg_status', 'r.msg_status'],
  msg_type: ['l.msg_type', 'r.msg_type'],
  publisher_id: ['l.publisher_id', 'r.publisher_id'],
  timestamp: ['l.timestamp * 1000', 'r.timestamp'],
};

/**
 * Newest first. The last message of a conversation is the newest stored one, in whatever order the messages have come.
 * The fields in the line itself count only when that message is not stored, or was recalled.
 */
export function getRecentChatsData(db: DbHelper, userId = ''): Promise<ConversationRow[]> {
  const last = Object.entries(ofLastMessage).map(
    ([name, [stored, own]]) => `iif(l.msg_id is null, ${own}, ${stored}) as ${name}`,
  );
  return selectRows(
    db,
    `select r.user, r.chat_type, r.conversation_id, r.mute_status, r.profile_status, r.unread_conversation, r.to_user_id,
       r.unread_count, r.user_id, r.data_retention_last_updated, ${last.join()},
       g.jid, g.name, g.image, g.role, m.message, m.nick_name,
       f.caption, f.is_downloaded, f.is_uploading, f.thumb_image, f.fileName, f.isProtected
     from ${RECENT_CHAT_TABLE} r
     left join ${CHATS_TABLE} l on l._rowid_ = (
       select _rowid_ from ${CHATS_TABLE} where user = r.user and conversation_id = r.conversation_id
       order by timestamp desc, _rowid_ desc limit 1
     ) and l.timestamp >= cast(r.timestamp as integer) / 1000
     left join ${CONVERSATION_TABLE} g on g.conversation_id = r.conversation_id
     left join ${MESSAGES_TABLE} m on m.user = r.user and m.msg_id = coalesce(l.msg_id, r.msg_id)
     left join ${MEDIA_TABLE} f on f.user = r.user and f.msg_id = coalesce(l.msg_id, r.msg_id)
     where r.user = ? order by created_at desc, timestamp desc`,
    [userId || getLoginId()],
  );
}

/** With `reload`, gives the whole list as it is afterwards. */
export async function insertRecentChatsToDB(
  db: DbHelper,
  recents: readonly RecentChat[],
  reload = true,
): Promise<ConversationRow[] | undefined> {
  const user = getLoginId();
  const rows = recents.map((recent) => ({
    user,
    chat_type: recent.chatType,
    created_at: recent.createdAt,
    delete_status: recent.deleteStatus,
    conversation_id: recent.conversationId ?? recent.fromUserId,
    msg_status: recent.msgStatus,
    msg_id: recent.msgId,
    msg_type: recent.msgType,
    mute_status: recent.muteStatus,
    profile_status: recent.profileUpdatedStatus ?? '',
    publisher_id: recent.publisherId,
    unread_conversation: recent.unreadconversation,
    timestamp: timestampOrEmpty(recent.timestamp),
    to_user_id: recent.toUserId,
    unread_count: recent.unreadCount,
    user_id: recent.userId,
    data_retention_last_updated: recent.data_retention_last_updated ?? '',
  }));
  await insertIntoDB(db, RECENT_CHAT_TABLE, ...inColumns(rows), true);
  return reload ? getRecentChatsData(db, user) : undefined;
}

/** Removes the lines of conversations whose only message was recalled before the service had it. */
export async function deleteEmptyLines(db: DbHelper, listed: readonly RecentChat[]): Promise<void> {
  const ids = listed.map(({ fromUserId }) => fromUserId);
  await dataCleanup(
    db,
    RECENT_CHAT_TABLE,
    `user = ? and chat_type = ? and delete_status > 0 and conversation_id not in (${ids.map(() => '?')})
     and conversation_id not in (select conversation_id from ${CHATS_TABLE} where user = ?)`,
    [getLoginId(), ConversationType.DIRECT, ...ids, getLoginId()],
  );
}

export async function insertConversationsToDB(
  db: DbHelper,
  groups: readonly Group[],
): Promise<ConversationRow[]> {
  const user = getLoginId();
  const rows = groups.map((group) => ({
    user,
    conversation_id: group.groupId,
    image: group.groupImage,
    name: group.groupName,
    item_id: group.itemId,
    role: group.userType,
    timestamp: timestampOrEmpty(group.timestamp),
    jid: formatGroupIdToJid(group.groupId),
  }));
  await insertIntoDB(db, CONVERSATION_TABLE, ...inColumns(rows), true);
  return getRecentChatsData(db, user);
}

/** An event without a count leaves the unread count as it is. */
export async function updateDBChatStatus(db: DbHelper, event: StatusEvent): Promise<void> {
  await db.executeQuery(
    `update ${RECENT_CHAT_TABLE} set msg_status = ?, unread_count = coalesce(?, unread_count)
     where conversation_id = ? and msg_id = ?`,
    [event.msgStatus, event.unreadCount, event.fromUserId, event.msgId],
  );
}

export async function updateDBChatReadStatus(
  db: DbHelper,
  id: string,
  unread: boolean | number,
): Promise<void> {
  await db.executeQuery(
    `update ${RECENT_CHAT_TABLE} set unread_conversation = ? where user = ? and conversation_id = ?`,
    [unread ? 1 : 0, getLoginId(), id],
  );
}

/**
 * Takes one off the unread count, since the driver has read the message or it was recalled. A message that the driver
 * has read counts once, whether the service has confirmed it or not. With the last message all are read.
 */
export async function lowerUnreadCount(
  db: DbHelper,
  { fromUserId, msgId }: MessageReference,
  isRead: boolean,
): Promise<void> {
  const user = getLoginId();
  await db.executeQuery(
    `update ${RECENT_CHAT_TABLE}
     set unread_count = iif(${isRead ? 'msg_id = ?' : '? is null'}, 0, max(0, unread_count - 1))
     where user = ? and conversation_id = ?
       and exists (select 1 from ${CHATS_TABLE}
         where user = ? and msg_id = ? and from_id <> user and msg_status < ${messageStatusCode.READ})
       and not exists (select 1 from ${OFFLINE_MARK_AS_READ_TABLE} where msgId = ?)`,
    [msgId, user, fromUserId, user, msgId, msgId],
  );
}

export async function deleteDBRecentChatStatus(db: DbHelper, message: MessageReference): Promise<void> {
  await db.executeQuery(
    `update ${RECENT_CHAT_TABLE} set delete_status = ? where conversation_id = ? and msg_id = ?`,
    [chatDeleteTypes.chatRecall, message.fromUserId, message.msgId],
  );
}
