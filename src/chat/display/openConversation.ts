/** Opens a conversation of which only the id is known, as from a notification or the snack bar. */
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { store } from '@/core/store/store';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { inBackground } from '../chatLog';
import { getChatType, getConversationId, getUserIdFromJid } from '../formats/chatAddresses';
import type { ConversationRow } from '../state/chatTypes';
import { chatState } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';

export async function navigateToSpecificConversation(idOrAddress: string): Promise<void> {
  const item = getConversationItem(getUserIdFromJid(idOrAddress));
  if (item) dispatchConversationDetailsFromID(item);
}

/** The conversation's line, with name and picture from the directory. */
export function getConversationItem(id: string): ConversationRow | null {
  const { groups, contacts } = chatState();
  const row = groups.find(({ conversation_id }) => conversation_id === id);
  if (!row) return null;
  const contact = contacts.users.find((user) => user.id === id);
  return { ...row, name: row.name || contact?.name || 'Jq', image: row.image || contact?.avatar || null };
}

export function dispatchConversationDetailsFromID(row: ConversationRow): void {
  const id = getConversationId(row) ?? '';
  inBackground('getChats', store.dispatch(thunks.getChats(id, getChatType(row), row.participants)));
  store.dispatch(mainNavigationActions.toggleTabBarVisible(false));
  store.dispatch(messagingV2Actions.setConversationItem(row));
  inBackground('getFavoritesData', store.dispatch(thunks.getFavoritesData(id)));
  store.dispatch(messagingV2Actions.updateUnreadConversationStatus(id));
}
