import type { SchemaDescription } from '@/core/database/sqlResultUtils';

export const CONVERSATION_TABLE = 'conversations';
export const RECENT_CHAT_TABLE = 'recentchat';
export const CHATS_TABLE = 'chats';
export const CONTACTS_TABLE = 'contacts';
export const PARTICIPANTS_TABLE = 'participants';
export const MESSAGES_TABLE = 'messages';
export const MEDIA_TABLE = 'media';
export const LOGIN_TABLE = 'login';
export const FAVORITES_TABLE = 'favorites';
export const OFFLINE_MARK_AS_READ_TABLE = 'offlineMarkAsRead';

/** `IF NOT EXISTS`: a push and the start of the app may both find the database file empty. */
const table = (name: string, columns: string, key: string) =>
  `CREATE TABLE IF NOT EXISTS ${name} (${columns}, PRIMARY KEY (${key}))`;

const person =
  'name TEXT, first_name TEXT, last_name TEXT, email TEXT, avatar TEXT, id TEXT, status TEXT, roles TEXT';

/**
 * `user` is the chat user to whom the row belongs: when two drivers of one phone write to each other, both have the
 * message. `rowid` is the service's id of a message, and not unique.
 */
export const chatSchema: SchemaDescription = {
  version: 1,
  upgrades: {
    to_latest_version: [
      table(
        LOGIN_TABLE,
        `id TEXT, username TEXT, password TEXT, token TEXT, nick_name TEXT, lastSyncTimeStamp INTEGER,
         mapsPreference TEXT`,
        'id',
      ),
      table(
        CONVERSATION_TABLE,
        'user TEXT, conversation_id TEXT, image TEXT, name TEXT, item_id TEXT, role TEXT, timestamp INTEGER, jid TEXT',
        'conversation_id',
      ),
      table(
        RECENT_CHAT_TABLE,
        `user TEXT, chat_type TEXT, created_at TEXT, delete_status INTEGER, conversation_id TEXT, msg_status INTEGER,
         msg_id TEXT, msg_type TEXT, mute_status INTEGER, profile_status TEXT, publisher_id TEXT,
         unread_conversation INTEGER, timestamp INTEGER, to_user_id TEXT, unread_count INTEGER, user_id TEXT,
         data_retention_last_updated TEXT`,
        'user, conversation_id',
      ),
      table(
        CHATS_TABLE,
        `user TEXT, chat_type TEXT, created_at TEXT, delete_status INTEGER, favourite_by TEXT,
         favourite_status INTEGER, conversation_id TEXT, from_id TEXT, from_jid TEXT, msg_id TEXT, msg_status INTEGER,
         msg_type TEXT, profile_status TEXT, publisher_id TEXT, rowid TEXT, timestamp INTEGER, user_id TEXT`,
        'user, msg_id',
      ),
      `CREATE INDEX IF NOT EXISTS chats_in_order ON ${CHATS_TABLE} (user, conversation_id, timestamp)`,
      `CREATE INDEX IF NOT EXISTS chats_by_id ON ${CHATS_TABLE} (msg_id)`,
      table(
        MESSAGES_TABLE,
        'user TEXT, msg_id TEXT, msg_type TEXT, message TEXT, nick_name TEXT, reply_to TEXT, publisher_id TEXT',
        'user, msg_id',
      ),
      table(
        MEDIA_TABLE,
        `user TEXT, msg_id TEXT, group_id TEXT, width NUMERIC, height NUMERIC, caption TEXT, duration NUMERIC,
         fileName TEXT, file_url TEXT, is_downloaded INTEGER, is_uploading INTEGER, local_path TEXT, thumb_image TEXT,
         file_size NUMERIC, timestamp INTEGER, conversationId TEXT, isProtected INTEGER`,
        'user, msg_id',
      ),
      table(
        FAVORITES_TABLE,
        `user TEXT, chat_type TEXT, created_at TEXT, favourite_by TEXT, favourite_status INTEGER, conversation_id TEXT,
         from_id TEXT, from_jid TEXT, msg_id TEXT, msg_status INTEGER, msg_type TEXT, publisher_id TEXT,
         publisher_jid TEXT, rowid TEXT, timestamp INTEGER, fav_msg_id TEXT, fav_date TEXT`,
        'user, msg_id',
      ),
      table(PARTICIPANTS_TABLE, `conversation_id TEXT, ${person}`, 'conversation_id, id'),
      table(CONTACTS_TABLE, person, 'id'),
      table(OFFLINE_MARK_AS_READ_TABLE, 'msgId TEXT, conversation_id TEXT, jid TEXT', 'msgId'),
    ],
  },
};
