import type { UnknownAction } from 'redux';
import type { messagingV2Actions } from './messagingV2Actions';
import { messagingV2ActionTypes as types } from './messagingV2Actions';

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

export interface RoutePosition {
  latitude: number;
  longitude: number;
}

export interface ConversationsState {
  user?: { token?: string; password?: string; [field: string]: unknown };
  sdkSyncState: typeof sdkSyncState;
  snackbarState: typeof snackbarState;
  gdprDelete: typeof gdprDelete;
  /** The driver's own chat account was removed. */
  isUserAccountDeleted: boolean;
  /** The driver was signed out because the chat account is gone. */
  showSignOutMessage?: boolean;
  /** The way to a shared position. */
  locations: RoutePosition[];
  searchRouteError: boolean;
  unreadConversations: number;
  /** The conversation that is open. */
  conversationId?: string;
}

export const conversationsStartState: ConversationsState = {
  sdkSyncState,
  snackbarState,
  gdprDelete,
  isUserAccountDeleted: false,
  locations: [],
  searchRouteError: false,
  unreadConversations: 0,
};

type ConversationsAction = ReturnType<(typeof messagingV2Actions)[keyof typeof messagingV2Actions]>;

export function conversationsReducer(
  state: ConversationsState | undefined = conversationsStartState,
  unknownAction: UnknownAction,
): ConversationsState {
  const action = unknownAction as ConversationsAction;
  switch (action.type) {
    case types.setTolmarCoordinates:
      return { ...state, locations: action.payload };
    case types.setTolmarError:
      return { ...state, searchRouteError: action.payload };
    default:
      return state;
  }
}
