import { messagingV2ActionThunks } from '@/chat/cache/messagingV2ActionThunks';
import { formatGroupIdToJid, getUserIdFromJid } from '@/chat/formats/chatAddresses';
import { getChatType, getConversationId } from '@/chat/formats/conversationItems';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { updateGroupsWithGDPRChanges } from '@/chat/service/removedUsers';
import { ConversationType } from '@/chat/state/chatCodes';
import type { ConversationItem, ConversationRow } from '@/chat/state/chatTypes';
import { chatState, lineOf } from '@/chat/state/chatUser';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { getActiveConversationUnreadMsgCountFromSDK } from '@/chat/traffic/serviceCalls';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { isNullOrEmpty } from '@/core/utils/valueChecks';
import { showDialog } from '@/platform/screen/dialogs';
import { attempt } from '../parts/chatHooks';

/** Opens the conversation with this person or group if the list has it, and does nothing otherwise. */
export async function navigateToSpecificConversation(id: string): Promise<void> {
  const row = getConversationItem(getUserIdFromJid(id));
  if (row) dispatchConversationDetailsFromID(row);
}

/**
 * Opens a row of the list, or a contact: puts it into the state and reads its messages. For a contact with whom the
 * driver has a conversation already, opens that one.
 */
export function dispatchConversationDetailsFromID(chosen: ConversationItem): void {
  const { dispatch } = store;
  const id = getConversationId(chosen) ?? '';
  const item = chosen.conversation_id ? chosen : (getConversationItem(id) ?? chosen);
  const type = getChatType(item);
  // First of all, since it clears the data of the conversation that was open.
  dispatch(closeConversation());
  dispatch(messagingV2Actions.setConversationId(null));
  dispatch(messagingV2Actions.updateConversationMsgCount({ count: 0, addCountValue: 0 }));
  const reading = dispatch(messagingV2ActionThunks.getChats(id, type, item.participants));
  dispatch(
    item.conversation_id
      ? messagingV2Actions.openSelectedConversation(item)
      : messagingV2Actions.setConversationItem(item),
  );
  void attempt('unread count', () => dispatch(refreshUnreadCount(id)));
  void attempt('open conversation', async () => {
    await reading;
    if (type === ConversationType.GROUP) await dispatch(fetchMembers(id));
  });
}

/** Clears all data of the open conversation that could show in the next one. */
export const closeConversation = (): AppThunk => (dispatch, getState) => {
  const { gdprDelete, gotoMsgId } = getState().conversations;
  // A removal that the driver has not confirmed yet would be forgotten otherwise.
  if (gdprDelete.showDialog) updateGroupsWithGDPRChanges();
  dispatch(messagingV2Actions.resetChats());
  dispatch(messagingV2Actions.resetSearchResult());
  dispatch(messagingV2Actions.updateNewMessageOverlayMsg({ msgId: null, index: 0 }));
  if (gotoMsgId) dispatch(messagingV2Actions.setGotoMsgId(null));
};

const isOpen = ({ conversations }: RootState, id: string) =>
  getConversationId(conversations.conversation) === id;

const refreshUnreadCount =
  (id: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const count = (await getActiveConversationUnreadMsgCountFromSDK(id)) ?? 0;
    if (isOpen(getState(), id))
      dispatch(messagingV2Actions.updateConversationMsgCount({ count, addCountValue: 0 }));
  };

/**
 * Fetches the members of a group for the open conversation. Its row in the list loses them whenever the list is read
 * anew.
 */
const fetchMembers =
  (id: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const members = await messagingInstance.getParticipants({ id, jid: formatGroupIdToJid(id) });
    if (members.length > 0 && isOpen(getState(), id)) dispatch(messagingV2Actions.setParticipants(members));
  };

/** Tells the driver if the session has run out. The caller then opens nothing. */
export const warnOfLostSession = (): AppThunk<boolean> => (_, getState) => {
  if (!isNullOrEmpty(getState().auth.accessToken)) return false;
  showDialog(
    i18n.t('popup.refresh_token_failed.title', 'Login session could not be renewed'),
    i18n.t(
      'popup.refresh_token_failed.message',
      'You are being logged out because your login session cannot be renewed',
    ),
    [{ text: 'OK' }],
  );
  return true;
};

/** The conversation's row in the list, with name and picture from the directory. */
export function getConversationItem(id: string): ConversationRow | null {
  const row = lineOf(id);
  if (!row) return null;
  const contact = chatState().contacts.users.find((user) => user.id === id);
  return { ...row, name: row.name || contact?.name || 'Jq', image: row.image || contact?.avatar || null };
}
