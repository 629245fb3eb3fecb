/** The chat users whose rows this device keeps. */
import type { DbHelper } from '@/core/database/DbHelper';
import { failureText } from '@/core/utils/failures';
import { chatLog } from '../chatLog';
import { clearUserData } from '../media/chatFolders';
import { getLoginId } from '../state/chatUser';
import * as tables from './chatSchema';
import { getMessagingDbReference, inColumns, insertIntoDB, selectRows } from './messagingv2DbHelper';

const { LOGIN_TABLE } = tables;
const mostUsers = 5;
const noMapsApp = 'None';
const ownedTables = [
  tables.CONVERSATION_TABLE,
  tables.RECENT_CHAT_TABLE,
  tables.CHATS_TABLE,
  tables.MESSAGES_TABLE,
  tables.MEDIA_TABLE,
  tables.FAVORITES_TABLE,
];

export interface LoginUser {
  id: string;
  username?: string;
  nickName?: string;
}

interface LoginRow {
  id: string;
  lastSyncTimeStamp: number | null;
  mapsPreference: string | null;
}

/** Stores the chat user as the latest. The sixth takes the place of the one who signed in longest ago. */
export async function insertLoginUserToDB(db: DbHelper, user: LoginUser): Promise<void> {
  try {
    const [known] = await selectLoginUsers(db, user.id);
    const row = {
      id: user.id,
      username: user.username,
      password: '',
      token: '',
      nick_name: user.nickName,
      lastSyncTimeStamp: known?.lastSyncTimeStamp ?? 0,
      mapsPreference: known?.mapsPreference ?? noMapsApp,
    };
    await insertIntoDB(db, LOGIN_TABLE, ...inColumns([row]), true);
    const [oldest, ...others] = await selectLoginUsers(db);
    if (!oldest || others.length < mostUsers) return;
    await deleteChatUserRows(db, oldest.id);
    await clearUserData(oldest.id);
  } catch (error) {
    chatLog.debug('Initial Login ', 'Failed ', error);
  }
}

/** When the history of all conversations was last complete, in milliseconds; 0 before the first time. */
export async function getLastSyncTimeStamp(userId?: string): Promise<number> {
  return (await readLogin(userId))?.lastSyncTimeStamp || 0;
}

export async function updateSyncTimeStamp(): Promise<void> {
  const now = Date.now();
  try {
    await changeLogin('lastSyncTimeStamp', now);
    chatLog.debug('updateSyncTimeStamp|query| ', now);
  } catch (error) {
    chatLog.debug('updateSyncTimeStamp ', failureText(error));
  }
}

/** The display name of the driver's navigation app. */
export async function getUserMapsPreference(userId?: string): Promise<string> {
  try {
    return (await readLogin(userId))?.mapsPreference ?? noMapsApp;
  } catch (error) {
    chatLog.debug('getUserMapsPreference | exception | ', failureText(error));
    return noMapsApp;
  }
}

export async function updateUserMapsPreference(name: string): Promise<void> {
  try {
    await changeLogin('mapsPreference', name);
  } catch (error) {
    chatLog.debug('updateUserMapsPreference | exception | ', failureText(error));
  }
}

async function readLogin(userId = getLoginId()): Promise<LoginRow | undefined> {
  const db = await getMessagingDbReference();
  return db && (await selectLoginUsers(db, userId))[0];
}

async function changeLogin(column: keyof LoginRow, value: string | number): Promise<void> {
  const id = getLoginId();
  const db = await getMessagingDbReference();
  await db?.executeQuery(`update ${LOGIN_TABLE} set ${column} = ? where id = ?`, [value, id]);
}

/** In the order in which they were stored. */
function selectLoginUsers(db: DbHelper, userId = ''): Promise<LoginRow[]> {
  return userId
    ? selectRows(db, `select * from ${LOGIN_TABLE} where id = ?`, [userId])
    : selectRows(db, `select * from ${LOGIN_TABLE} order by rowid`);
}

function deleteChatUserRows(db: DbHelper, userId: string): Promise<void> {
  const statements = [
    `delete from ${LOGIN_TABLE} where id = ?`,
    ...ownedTables.map((table) => `delete from ${table} where user = ?`),
  ];
  chatLog.debug('UserDataCleaning ', 'Success ', statements);
  return new Promise((resolve, reject) =>
    db.executeSqlBatch(
      statements.map((sql) => [sql, [userId]]),
      resolve,
      reject,
    ),
  );
}
