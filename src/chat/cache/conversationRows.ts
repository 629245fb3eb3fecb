/** The conversation list in the cache. */
import type { DbHelper } from '@/core/database/DbHelper';
import { formatGroupIdToJid } from '../formats/chatAddresses';
import { chatDeleteTypes } from '../state/chatCodes';
import type { ConversationRow } from '../state/chatTypes';
import { getLoginId } from '../state/chatUser';
import type { MessageReference, RecentChat, StatusEvent } from '../state/serviceTypes';
import { CONVERSATION_TABLE, MEDIA_TABLE, MESSAGES_TABLE, RECENT_CHAT_TABLE } from './chatSchema';
import { insertIntoDB, selectRows, timestampOrEmpty } from './messagingv2DbHelper';

interface Group {
  groupId: string;
  groupImage?: string;
  groupName?: string;
  itemId?: string;
  userType?: string;
  timestamp?: number;
}

/** Newest first. */
export function getRecentChatsData(db: DbHelper, userId = ''): Promise<ConversationRow[]> {
  return selectRows(
    db,
    `select r.*, g.jid, g.name, g.image, g.role, m.message, m.nick_name,
       f.caption, f.is_downloaded, f.is_uploading, f.thumb_image, f.fileName, f.isProtected
     from ${RECENT_CHAT_TABLE} r
     left join ${CONVERSATION_TABLE} g on g.conversation_id = r.conversation_id
     left join ${MESSAGES_TABLE} m on m.user = r.user and m.msg_id = r.msg_id
     left join ${MEDIA_TABLE} f on f.user = r.user and f.msg_id = r.msg_id
     where r.user = ? order by r.created_at desc, r.timestamp desc`,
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
  await insertIntoDB(db, RECENT_CHAT_TABLE, rows);
  return reload ? getRecentChatsData(db, user) : undefined;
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
  await insertIntoDB(db, CONVERSATION_TABLE, rows);
  return getRecentChatsData(db, user);
}

/** An event that names no count leaves the count alone. */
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

/** Whoever has read a conversation's last message has read all of it. */
export async function clearDBUnreadCount(db: DbHelper, lastMsgId: string): Promise<void> {
  await db.executeQuery(`update ${RECENT_CHAT_TABLE} set unread_count = 0 where user = ? and msg_id = ?`, [
    getLoginId(),
    lastMsgId,
  ]);
}

export async function deleteDBRecentChatStatus(db: DbHelper, message: MessageReference): Promise<void> {
  await db.executeQuery(
    `update ${RECENT_CHAT_TABLE} set delete_status = ? where conversation_id = ? and msg_id = ?`,
    [chatDeleteTypes.chatRecall, message.fromUserId, message.msgId],
  );
}
