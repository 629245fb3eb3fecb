import type { UnknownAction } from 'redux';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { isInbox, type Message, type MessagePriority, unreadRun } from './Message';
import { type MessagingLoadState, messagingLoadStates } from './messageConstants';
import { type messagingActions, messagingActionTypes as types } from './messagingActions';

/** A dispatcher to whom the driver can write. */
export interface Contact {
  Id: number | string;
  Name: string;
}

/** A new message as the dialog on other pages shows it. */
export interface NotificationMessage {
  /** Missing in the notice that there are unread messages. */
  messageId?: number;
  txt: string;
  priority?: MessagePriority;
}

export interface MessagingState {
  loadState: MessagingLoadState;
  /** The messages of the linked vehicle, newest first. */
  messages: readonly Message[];
  addressBook?: readonly Contact[];
  /** Seconds since 2000. */
  lastSyncTime: number;
  /** For each list that the backend has promised, the newest message that the app knew at the time of the request. */
  promisedLists: readonly number[];
  /**
   * The last list has all messages up to this id, except for deleted ones. Newer messages may have reached the backend
   * after the list was made.
   */
  listedUpTo: number;

  /** The number of messages received since the last one that the driver has read. */
  newMessages: number;
  /** The position of the oldest of them, from 1. */
  newMessageBannerCount: number;
  /** The position of the message below the chip "New messages", from 1. It stays while the driver reads. */
  newFocusMessageCount: number;
  newMessageSnackBarCount: number;

  /** 0 for all messages, 1 for the favourites. */
  tabIndex: number;
  isMenuVisible: boolean;
  /** The position of the message to which the list has to scroll. */
  messageIndex?: number;
  /** The driver has chosen to reply in the tab of the favourites, and the field still has to open. */
  onReply: boolean;
  replyMessageId?: number;
  /** The changes that the driver can still undo. */
  deleteMessageId?: number;
  deleteUnsentId?: number;
  markFavoriteMessageId?: number;

  toggleSearchIsVisible: boolean;
  searchText?: string;
  /** The positions of the search hits in the list of the tab. */
  searchData: readonly number[];
  currentSearchIndex?: number | null;
  searchProgress?: boolean;

  notificationMessages: readonly NotificationMessage[];
  /** On a notification, the driver has asked to hear `pushNotificationMessage`. */
  isReadOutLoud: boolean;
  pushNotificationMessage?: { message: { txt?: string } };
  /** The page for a tapped notification is being opened. */
  pushNotificationInfo?: { showLoader?: boolean } | false;
}

export const messagingStartState: MessagingState = {
  loadState: messagingLoadStates.init,
  messages: [],
  lastSyncTime: 0,
  promisedLists: [],
  listedUpTo: 0,
  newMessages: 0,
  newMessageBannerCount: 0,
  newFocusMessageCount: 0,
  newMessageSnackBarCount: 0,
  tabIndex: 0,
  isMenuVisible: false,
  onReply: false,
  toggleSearchIsVisible: false,
  searchData: [],
  notificationMessages: [],
  isReadOutLoud: false,
  pushNotificationInfo: {},
};

/** Of more promised lists, the oldest must have been lost. */
const mostPromisedLists = 3;

type MessagingAction =
  | ReturnType<(typeof messagingActions)[keyof typeof messagingActions]>
  | { type: typeof types.initMessagingDb; db?: unknown }
  | { type: typeof auth0ActionTypes.logout };

export function messagingReducer(
  state: MessagingState | undefined = messagingStartState,
  unknownAction: UnknownAction,
): MessagingState {
  const action = unknownAction as MessagingAction;
  const { init, ready } = messagingLoadStates;
  /**
   * Keeps the state object if nothing has changed: screens often set the same values again, and every new state is
   * saved.
   */
  const set = (fields: Partial<MessagingState>): MessagingState =>
    Object.entries(fields).every(([name, value]) => state[name as keyof MessagingState] === value)
      ? state
      : { ...state, ...fields };

  switch (action.type) {
    case types.initMessagingDb:
      return set({ loadState: action.db ? ready : init });
    case types.insertMessage:
      return withMessage(state, action.payload.message);
    case types.updateMessages: {
      const { messages, loadState, updateFocusMessage, ...counts } = action.payload;
      if (!messages || !loadState) return state;
      const focus = updateFocusMessage && { newFocusMessageCount: counts.newMessageBannerCount };
      return { ...state, messages, loadState, ...counts, ...focus, newMessageSnackBarCount: 0 };
    }
    case types.updateSyncMessagesData: {
      const { messages, loadState, messageSyncTime: lastSyncTime, ...counts } = action.payload;
      if (!messages || !loadState) return state;
      const focus = { newFocusMessageCount: counts.newMessageBannerCount };
      return { ...state, messages, loadState, lastSyncTime, ...counts, ...focus, newMessageSnackBarCount: 0 };
    }
    case types.promiseList:
      return set({ promisedLists: [...state.promisedLists, action.payload].slice(-mostPromisedLists) });
    case types.takeList: {
      const [promised = 0, ...promisedLists] = state.promisedLists;
      return set({ promisedLists, listedUpTo: Math.max(state.listedUpTo, promised, action.payload) });
    }
    case types.updateFocusMessageCount:
      return set({ newFocusMessageCount: action.payload, newMessageSnackBarCount: 0 });
    case types.updateAddressBook:
      return set({ addressBook: action.payload });

    case types.updateTabIndex:
      return set({ tabIndex: action.payload });
    case types.updateMenuVisible:
      return set({ isMenuVisible: action.payload });
    case types.updateGoToMessageIndex:
      return set({ messageIndex: action.payload });
    case types.updateReplyAction:
      return set({ onReply: action.payload });
    case types.updateReplyMessageId:
      return set({ replyMessageId: action.payload });
    case types.updateDeleteMessageId:
      return set({ deleteMessageId: action.payload });
    case types.updateDeleteUnsentId:
      return set({ deleteUnsentId: action.payload });
    case types.updateMarkFavoriteMessageId:
      return set({ markFavoriteMessageId: action.payload });

    case types.toggleSearchFieldVisible:
      return set({ toggleSearchIsVisible: !state.toggleSearchIsVisible });
    case types.updateSearchText: {
      const searchText = action.payload;
      if (searchText) return set({ searchText });
      const toggleSearchIsVisible = state.toggleSearchIsVisible && searchText === '';
      return set({ searchText, searchData: [], currentSearchIndex: null, toggleSearchIsVisible });
    }
    case types.updateSearchData:
      return set({
        searchData: action.payload,
        currentSearchIndex: state.searchData.length > 0 ? state.currentSearchIndex : 0,
      });
    case types.updateSearchIndex:
      return set({ currentSearchIndex: action.payload });
    case types.updateSearchProgress:
      return set({ searchProgress: action.payload });

    case types.updateNotificationMessages: {
      const { messageBody, removeMessage } = action.payload;
      if (!messageBody && state.notificationMessages.length === 0) return state;
      const kept = messageBody && !removeMessage ? state.notificationMessages : [];
      return set({ notificationMessages: kept.concat(messageBody ?? []) });
    }
    case types.readOutLoud:
      return set({ isReadOutLoud: action.payload });
    case types.notificationMessagePayload:
      return set({ pushNotificationMessage: action.payload });
    case types.notificationLoaderStatus:
      return set({ pushNotificationInfo: action.payload });

    case auth0ActionTypes.logout:
      return { ...messagingStartState, loadState: state.loadState === init ? init : ready };
    default:
      return state;
  }
}

function withMessage(state: MessagingState, message: Message): MessagingState {
  const messages = [message, ...state.messages];
  const { unread, bannerCount } = unreadRun(messages);
  return {
    ...state,
    messages,
    newMessages: unread.length,
    newMessageBannerCount: bannerCount,
    newFocusMessageCount: bannerCount,
    newMessageSnackBarCount: isInbox(message) ? unread.length : state.newMessageSnackBarCount,
  };
}
