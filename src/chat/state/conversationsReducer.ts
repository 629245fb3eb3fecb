import type { UnknownAction } from 'redux';

/** How far the chat has caught up with its service. */
export const sdkSyncState = {
  recentChat: false,
  favourite: false,
  registered: false,
  umContacts: false,
  recentSyncChats: [] as string[],
  conversationsSyncDetails: [] as unknown[],
  conversationSynced: false,
};

export const snackbarState = { type: '', show: false };

/** The dialog about a removed person whose conversation is open. */
export const gdprDelete = { showDialog: false, removedUserId: '', deleteType: '' };

export interface ConversationsState {
  user?: { token?: string; password?: string; [field: string]: unknown };
  sdkSyncState: typeof sdkSyncState;
  snackbarState: typeof snackbarState;
  gdprDelete: typeof gdprDelete;
  /** The driver's own chat account was removed. */
  isUserAccountDeleted: boolean;
  /** The driver was signed out because the chat account is gone. */
  showSignOutMessage?: boolean;
}

export const conversationsStartState: ConversationsState = {
  sdkSyncState,
  snackbarState,
  gdprDelete,
  isUserAccountDeleted: false,
};

export function conversationsReducer(
  state: ConversationsState | undefined = conversationsStartState,
  _action: UnknownAction,
): ConversationsState {
  return state;
}
