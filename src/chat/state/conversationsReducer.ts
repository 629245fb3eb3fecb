/*
 * Turns each action into the next chat state without changing the old one. One switch takes the
 * actions of sign-in and navigation together with those of the chat; what it does not know goes on
 * to `openConversationReducer`, which works on the same state. Changes to the list come from
 * `chatListUpdaters`, and the small helpers below the switch keep dependent fields in step, such
 * as the list and its unread count. Several branches return the state object itself when nothing
 * changes, so that subscribers see no update.
 */
import type { UnknownAction } from 'redux';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { PageIds } from '@/core/pages/PageIds';
import { mainNavigationActionTypes } from '@/core/pages/state/mainNavigationActions';
import { type AuthAction, auth0ActionTypes } from '@/signin/state/authActions';
import { getConversationId } from '../formats/conversationItems';
import { MessagingDBState, snackBarTypes, syncTypes } from './chatCodes';
import * as lists from './chatListUpdaters';
import type { ConversationRow } from './chatTypes';
import {
  ActiveGroup,
  type ConversationsState,
  gdprDelete,
  initialState,
  newMessageOverlay,
  snackbarState,
} from './conversationsState';
import type { ChatAction } from './messagingV2Actions';
import { messagingV2ActionTypes as types } from './messagingV2ActionTypes';
import { openConversationReducer } from './openConversationReducer';

type State = ConversationsState;

type ActionOfOthers =
  | Extract<AuthAction, { type: 'SET_TOKENS' | 'LOGOUT' }>
  | { type: typeof auth0ActionTypes.clearAuthErrors; payload: boolean }
  | { type: typeof mainNavigationActionTypes.changeCurrentPage; id?: string | null };

/** Handles the chat user, the conversation list, and the choice of the open conversation. */
export function conversationsReducer(state: State = initialState, unknownAction: UnknownAction): State {
  // The cast only lets the switch narrow the payloads. Actions of other parts of the app arrive
  // here too and fall through to the default.
  const action = unknownAction as ChatAction | ActionOfOthers;
  switch (action.type) {
    case auth0ActionTypes.setTokens: {
      // The service may be out of reach for long, and messages that the driver writes until then belong to him, too.
      const id = String(action.payload.user?.[userTokenClaims.quillon] ?? state.user.id);
      // Tokens without the claim keep the present id. A renewal for the same driver returns the
      // same state; another id makes the checks from `watchChatUser` fail, so late answers for the
      // former driver can be dropped.
      return id === state.user.id ? state : { ...state, user: { ...state.user, id } };
    }
    case auth0ActionTypes.logout:
      // The cache stays open across drivers, so `db` is kept. `loadState` stays `Init` if the
      // cache was never opened and otherwise becomes `Ready`. Everything else, the offline queue
      // included, starts afresh.
      return {
        ...initialState,
        db: state.db,
        loadState: state.loadState === MessagingDBState.Init ? MessagingDBState.Init : MessagingDBState.Ready,
        // The sign-in page still has to show why the driver was signed out.
        showSignOutMessage: state.showSignOutMessage,
      };
    case auth0ActionTypes.clearAuthErrors:
      return { ...state, showSignOutMessage: action.payload };
    case mainNavigationActionTypes.changeCurrentPage:
      return changePage(state, action.id ?? null);

    case types.initMessagingV2Db:
      return {
        ...state,
        db: action.payload,
        loadState: action.payload ? MessagingDBState.Ready : MessagingDBState.Init,
      };
    case types.setConnection:
      // A repeated report must stop here: going on would mark list and favourites as outdated
      // although the connection has not changed.
      if (action.payload === state.user.connection) return state;
      return withSync(
        // With the connection gone, nobody would report that a person has stopped typing.
        { ...state, user: { ...state.user, connection: action.payload }, typing: {} },
        { isListCurrent: false, areFavouritesCurrent: false },
      );
    case types.setLoginState:
      return { ...state, user: { ...state.user, loggedInState: action.payload } };
    case types.setSDKUser: {
      // The service may leave out the password of a driver whom it already knows.
      const given = Object.entries(action.payload).filter(([, value]) => value !== undefined);
      // Undefined fields are filtered out first, because spreading them would overwrite stored
      // values. With a stored password p, a registration that gives only token b ends with b and
      // p.
      return withSync(
        { ...state, user: { ...state.user, ...Object.fromEntries(given) } },
        { registered: true },
      );
    }
    case types.setMediaFolder:
      return { ...state, mediaFolder: action.payload };
    case types.syncRetry:
      return { ...state, syncRetry: state.syncRetry + action.payload };
    case types.sdkDataSyncState:
      return noteProgress(state, action.payload.value, action.payload.syncType);
    case types.conversationSyncUpdate:
      return withSync(state, {
        conversationsSyncDetails: lists.syncHelper(
          state.sdkSyncState.conversationsSyncDetails,
          action.payload,
        ),
      });
    case types.conversationSync:
      return withSync(state, { conversationSynced: action.payload });
    case types.addToQueue:
    case types.removeFromQueue:
      return { ...state, queue: action.payload };
    case types.setAccountState:
      // A sign-out resets the first flag but keeps the second.
      return { ...state, isUserAccountDeleted: action.payload, showSignOutMessage: action.payload };
    case types.setGdprDeleteState: {
      const { removedUserId, deletedType = '' } = action.payload.request;
      return {
        ...state,
        gdprDelete: { showDialog: action.payload.show, removedUserId, deleteType: deletedType },
      };
    }

    case types.setContacts:
      return withSync({ ...state, contacts: action.payload }, { umContacts: true });
    case types.setConversations:
      // `recentChat` says that there is a list to show, not that it is up to date; `isListCurrent`
      // is set only in `noteProgress`.
      return withSync(recounted(state, action.payload), { recentChat: true });
    case types.updateRecentChat:
      return recounted(state, lists.updateRecentChatMessage(state.groups, action.payload));
    case types.updateRecentGroupChat:
      return recounted(state, lists.updatedGroupChat(state.groups, action.payload));
    case types.resetUnreadCount:
      return recounted(state, lists.resetUnreadRecentChatCount(state.groups, action.payload));
    case types.updateRecentChatStatus:
      return recounted(state, lists.updatedGroupStatus(state.groups, action.payload));
    case types.deletedRecentChatMessage:
      return { ...state, groups: lists.updateUnsendRecentChat(state.groups, action.payload) };
    case types.setUnreadConversation:
      return {
        ...state,
        groups: lists.updateRecentChatReadStatus(state.groups, action.payload),
        showUnreadToast: Boolean(action.payload.status),
      };
    case types.updateUnreadConversation:
      return withoutUnreadMark(state, action.payload);
    case types.showUnreadToast:
      return { ...state, showUnreadToast: false };
    case types.incomingMessages:
      return { ...state, inComingMessages: action.payload };
    case types.updateTypingStatus:
      return { ...state, typing: lists.updateWhosTyping(state.typing, action.payload) };

    case types.conversationId:
      return { ...state, conversationId: action.payload };
    case types.setConversation:
      return opened(state, action.payload, action.showDialog);
    case types.openSelectedConversation:
      return {
        ...opened(withoutUnreadMark(state, action.payload.conversation_id), action.payload, false),
        conversationId: null,
      };
    case types.resetChats:
      return closed(state);
    case types.setCurrentPageDetails:
      return { ...state, conversationPageID: action.payload };
    case types.showLoader:
      return { ...state, showLoader: action.payload };
    case types.setSnackbarState:
      return {
        ...state,
        snackbarState: action.payload.type === snackBarTypes.reset ? snackbarState : action.payload,
      };

    case types.showTolmarNavigation:
      return { ...state, navigationCoordinates: action.payload };
    case types.setTolmarCoordinates:
      return { ...state, locations: action.payload };
    case types.setTolmarError:
      return { ...state, searchRouteError: action.payload };
    default:
      return openConversationReducer(state, action);
  }
}

const withSync = (state: State, fields: Partial<State['sdkSyncState']>): State => ({
  ...state,
  sdkSyncState: { ...state.sdkSyncState, ...fields },
});

/**
 * Use this wherever unread counts may change: `unreadConversations` is derived from the list and
 * goes stale if `groups` is replaced alone. It counts conversations, not messages, so one line
 * with 2 unread messages adds 1.
 */
const recounted = (state: State, groups: ConversationRow[]): State => ({
  ...state,
  groups,
  unreadConversations: lists.updateConversationCount(groups),
});

const withoutUnreadMark = (state: State, id: string | undefined): State => ({
  ...state,
  groups: lists.updateUnreadConversation(state.groups, id, 0),
  showUnreadToast: false,
});

/**
 * The meaning of `value` depends on `syncType`: a flag for the named types, the id of a
 * conversation in the default case.
 */
function noteProgress(state: State, value: boolean | string, syncType: string): State {
  const { recentSyncChats } = state.sdkSyncState;
  const isDone = Boolean(value);
  switch (syncType) {
    case syncTypes.sdkApiFailed:
      return { ...state, isMessagingAPIFailed: isDone };
    case syncTypes.favourite:
      return withSync(state, { favourite: isDone, areFavouritesCurrent: isDone });
    // A fetched list also shows that the service answers, so the failure flag is cleared. After a
    // change of connection `isListCurrent` is false again, while `recentChat` stays true.
    case syncTypes.recentConversations:
      return withSync({ ...state, isMessagingAPIFailed: false }, { recentChat: true, isListCurrent: true });
    default:
      // Flags, empty ids and ids already noted leave the state as it is, so each conversation is
      // in the list once.
      return typeof value !== 'string' || !value || recentSyncChats.includes(value)
        ? state
        : withSync(state, { recentSyncChats: [...recentSyncChats, value] });
  }
}

/**
 * Removes the loader that `changePage` may have put up. The id of a removed person is emptied, as
 * it belongs to the conversation before; `deleteType` stays.
 */
const opened = (state: State, conversation: State['conversation'], showDialog: boolean): State => ({
  ...state,
  conversation,
  showLoader: false,
  gdprDelete: { ...state.gdprDelete, showDialog, removedUserId: '' },
  conversationPageID: PageIds.ChatPage,
});

/** Closes the conversation. The count of its unread messages is in its line of the list. */
function closed(state: State): State {
  // `snackbarState` and `gdprDelete` are the imported defaults here, not the present values. Typed
  // texts and reply drafts are not touched, so they are still there when the driver comes back.
  return {
    ...state,
    attachments: [],
    attachmentType: undefined,
    activeGroup: ActiveGroup,
    showMoreOptions: false,
    conversation: {},
    chatScrollOffsetPosition: 0,
    activeConversation: { ...state.activeConversation, unreadMsgId: [], showOverlayButton: false },
    snackbarState,
    gdprDelete,
  };
}

/** `conversationId` is the conversation to open, for example that of a tapped notification. */
function changePage(state: State, conversationId: string | null): State {
  // Without an id, or with that of the open conversation, only the request is noted and the
  // messages stay on the screen. Emptying them for the same id would leave the driver with a
  // loader over a chat that was already there.
  if (!conversationId || conversationId === getConversationId(state.conversation)) {
    return state.conversationId === conversationId ? state : { ...state, conversationId };
  }
  // With dana open and marek requested, dana's messages go at once and the loader shows.
  // `conversation` itself still holds dana until `opened` replaces it.
  return {
    ...state,
    conversationId,
    activeGroup: ActiveGroup,
    showLoader: true,
    conversationPageID: PageIds.Conversations,
    newMessageOverlay,
  };
}
