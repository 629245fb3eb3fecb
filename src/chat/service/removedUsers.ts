/** What happens when a person is removed from the organisation. */
import { store } from '@/core/store/store';
import { deleteContactFromDb } from '../cache/peopleRows';
import { chatLog, inBackground } from '../chatLog';
import { gdpr } from '../state/chatCodes';
import { chatState } from '../state/chatUser';
import { messagingV2Actions as actions } from '../state/messagingV2Actions';
import type { RemovedUserEvent } from '../state/serviceTypes';
import { deleteMsgFromDatabase } from '../traffic/sync';

const unknownName = { nick_name: gdpr.userUnKnown, name: gdpr.userUnKnown };

/**
 * An item may carry the person's id in either field. The check for an empty id keeps a blank
 * removedUserId from matching a conversation whose ids are blank too.
 */
function isOpen(userId: string): boolean {
  const { conversation_id, id } = chatState().conversation;
  return !!userId && (conversation_id === userId || id === userId);
}

/**
 * If the driver himself was removed, only the account state is set and contacts and conversations
 * stay untouched. Otherwise the contact goes at once, while the conversation may have to wait for
 * the dialog.
 */
export function gdprListenerHandler(event: RemovedUserEvent): void {
  const { removedUserId } = event;
  const { user, contacts, db } = chatState();
  if (removedUserId === user.id) {
    chatLog.debug('gdpr | Existing user deleted from Org | Logging out ');
    store.dispatch(actions.setAccountState(true));
    return;
  }
  if (db) inBackground('deleteContactFromDb', deleteContactFromDb(removedUserId, db));
  const others = contacts.users.filter(({ id }) => id !== removedUserId);
  // Dispatches only if somebody was dropped, because new contacts in the state set off reactions
  // in runChat. Passing on lastSync keeps the directory's age as it was.
  if (others.length < contacts.users.length) {
    store.dispatch(actions.setContacts(contacts.lastSync, others, contacts.loading));
  }
  // A conversation that the driver is looking at stays until he has confirmed the dialog.
  if (isOpen(removedUserId)) store.dispatch(actions.setAccountGdprStatus(true, event));
  else updateGroupsWithGDPRChanges(event);
}

/** Without an event, for the removal that has waited until the driver confirmed it. */
export function updateGroupsWithGDPRChanges(event?: RemovedUserEvent): void {
  const { groups, gdprDelete } = chatState();
  // The event and the state spell the kind of deletion differently, deletedType and deleteType, so
  // the state's value is copied to the event's name.
  const { removedUserId: id, deletedType } = event ?? { ...gdprDelete, deletedType: gdprDelete.deleteType };
  // Here the row and its messages stay under the unknown name. Any other kind, even undefined,
  // removes the conversation.
  if (deletedType === gdpr.deleteOnlyContactInformation) {
    const renamed = groups.map((row) => (row.conversation_id === id ? { ...row, ...unknownName } : row));
    store.dispatch(actions.setConversations(renamed));
    return;
  }
  const others = groups.filter(({ conversation_id }) => conversation_id !== id);
  // With five rows of which one matches, four remain and the stored messages are deleted; without
  // a match, no deletion starts.
  if (others.length < groups.length) inBackground('deleteMsgFromDatabase', deleteMsgFromDatabase(id));
  store.dispatch(actions.setConversations(others));
}

/** Runs when the driver has confirmed the dialog about a removed person. */
export function updateConversationWithGDPRChanges(): void {
  updateGroupsWithGDPRChanges();
  const { conversation, gdprDelete } = chatState();
  if (!isOpen(gdprDelete.removedUserId)) return;
  // An item without conversation_id was matched by its id, and has its first and last name
  // replaced as well.
  const ofContact = conversation.conversation_id ? {} : { firstName: gdpr.userUnKnown, lastName: '' };
  store.dispatch(actions.setConversationItem({ ...conversation, ...unknownName, ...ofContact }, false));
}
