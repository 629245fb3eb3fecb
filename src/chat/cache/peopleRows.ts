/** The directory and the members of groups. All chat users of the device share them. */
import type { DbHelper } from '@/core/database/DbHelper';
import type { Contact, Participant } from '../state/chatTypes';
import { CONTACTS_TABLE, PARTICIPANTS_TABLE } from './chatSchema';
import { dataCleanup, type InsertResult, inColumns, insertIntoDB, selectRows } from './messagingv2DbHelper';

export function insertContactsToDB(db: DbHelper, contacts: readonly Contact[]): Promise<InsertResult> {
  const rows = contacts.map(({ name, first_name, last_name, email, avatar, id, status, roles }) => ({
    name,
    first_name,
    last_name,
    email,
    avatar,
    id,
    status,
    roles,
  }));
  return insertIntoDB(db, CONTACTS_TABLE, ...inColumns(rows), true);
}

export function getContacts(db: DbHelper): Promise<Contact[]> {
  return selectRows(db, `select * from ${CONTACTS_TABLE} ORDER BY name ASC`);
}

export function deleteContactFromDb(userId: string, db: DbHelper): Promise<void> {
  return dataCleanup(db, CONTACTS_TABLE, 'id = ?', [userId]);
}

export function insertParticipantsToDB(
  db: DbHelper,
  members: readonly Participant[],
  groupId: string,
): Promise<InsertResult> {
  const rows = members.map(({ userId, userProfile: profile }) => ({
    conversation_id: groupId,
    name: profile?.nickName,
    first_name: profile?.firstName,
    last_name: profile?.lastName,
    email: profile?.email,
    avatar: profile?.image,
    id: userId,
    status: '',
    roles: '',
  }));
  return insertIntoDB(db, PARTICIPANTS_TABLE, ...inColumns(rows), true);
}
