import type { Message } from './Message';
import type { MessagingLoadState } from './messageConstants';
import type { Contact, MessagingState, NotificationMessage } from './messagingReducer';

export const messagingActionTypes = {
  insertMessage: 'INSERT_MESSAGE',
  updateMessages: 'UPDATE_MESSAGE',
  deleteMessage: 'DELETE_MESSAGE',
  initMessagingDb: 'INIT_MESSAGES_DB',
  updateAttachments: 'UPDATE_ATTACHMENTS',
  updateNewMessagesCount: 'UPDATE_MESSAGE_COUNT',
  updateTabIndex: 'UPDATE_TAB_INDEX',
  updateGoToMessageIndex: 'UPDATE_GO_TO_MESSAGE_INDEX',
  updateSearchProgress: 'UPDATE_SEARCH_PROGRESS',
  updateReplyAction: 'UPDATE_REPLY_ACTION',
  updateSearchData: 'UPDATE_SEARCH_DATA',
  updateSearchIndex: 'UPDATE_SEARCH_INDEX',
  updateSearchText: 'UPDATE_SEARCH_TEXT',
  toggleSearchFieldVisible: 'SEARCH_FIELD',
  /** Also the type of the real-time message that brings the address book. */
  updateAddressBook: 'AddressBook',
  updateContact: 'UPDATE_CONTACT',
  updateAddresseError: 'UPDATE_ADDRESS_ERROR',
  updateDeleteMessageId: 'UPDATE_DELETE_MESSAGE_ID',
  updateDeleteUnsentId: 'UPDATE_DELETE_UNSENT_ID',
  updateMarkFavoriteMessageId: 'UPDATE_MARK_FAVORITE_MESSAGE_ID',
  updateMenuVisible: 'UPDATE_MENU_VISIBLE',
  updateScrollOffset: 'UPDATE_SCROLL_OFFSET',
  updateNotificationMessages: 'UPDATE_NOTIFICATION_MESSAGES',
  updateReplyMessageId: 'UPDATE_REPLY_MESSAGE_ID',
  updateSyncMessagesData: 'UPDATE_SYNC_MESSAGE_DATA',
  updateFocusMessageCount: 'UPDATE_FOCUS_MESSAGE_COUNT',
  promiseList: 'PROMISE_MESSAGE_LIST',
  takeList: 'TAKE_MESSAGE_LIST',
  readOutLoud: 'READ_OUT_LOUD',
  notificationMessagePayload: 'NOTIFICATION_MESSAGE_PAYLOAD',
  notificationLoaderStatus: 'NOTIFICATION_LOADER_STATUS',
} as const;

const types = messagingActionTypes;

const action = <const Type extends string, Payload>(type: Type, payload: Payload) => ({ type, payload });

export const messagingActions = {
  insertMessage: (message: Message) => action(types.insertMessage, { message }),
  deleteMessage: (message: Message) => action(types.deleteMessage, { message }),
  /** With `updateFocusMessage`, the chip "New messages" moves to the oldest unread message. */
  updateMessagesData: (
    messages: readonly Message[] | undefined,
    newMessages: number,
    newMessageBannerCount: number,
    updateFocusMessage: boolean,
    loadState: MessagingLoadState | undefined,
  ) =>
    action(types.updateMessages, {
      messages,
      newMessages,
      newMessageBannerCount,
      updateFocusMessage,
      loadState,
    }),
  updateSyncMessagesData: (
    messages: readonly Message[] | undefined,
    newMessages: number,
    newMessageBannerCount: number,
    loadState: MessagingLoadState | undefined,
    messageSyncTime: number,
  ) =>
    action(types.updateSyncMessagesData, {
      messages,
      newMessages,
      newMessageBannerCount,
      loadState,
      messageSyncTime,
    }),
  /** The backend has promised a list. `newestId`: the newest message that the app knew at the time of the request. */
  promiseList: (newestId: number) => action(types.promiseList, newestId),
  /** A list has arrived. `newestId`: the newest message in it. */
  takeList: (newestId: number) => action(types.takeList, newestId),
  updateNewMessageCount: (count: number) => action(types.updateNewMessagesCount, count),
  updateFocusMessageCount: (count: number) => action(types.updateFocusMessageCount, count),
  /** Without contacts, removes the address book. */
  updateAddressBook: (contacts?: readonly Contact[]) => action(types.updateAddressBook, contacts),

  updateTabIndex: (index: number) => action(types.updateTabIndex, index),
  updateMenuVisible: (flag: boolean) => action(types.updateMenuVisible, flag),
  updateScrollOffset: (offset: number) => action(types.updateScrollOffset, offset),
  updateGoToMessageIndex: (index?: number) => action(types.updateGoToMessageIndex, index),
  updateReplyAction: (flag: boolean) => action(types.updateReplyAction, flag),
  updateReplyMessageId: (messageId?: number) => action(types.updateReplyMessageId, messageId),
  updateDeleteMessageId: (messageId?: number) => action(types.updateDeleteMessageId, messageId),
  /** The `vehicleMessageId` of a message without a backend id. */
  updateDeleteUnsentId: (id?: number) => action(types.updateDeleteUnsentId, id),
  updateMarkFavoriteMessageId: (messageId?: number) => action(types.updateMarkFavoriteMessageId, messageId),

  /** Shows or hides the search field. */
  updateSearchFieldVisible: () => ({ type: types.toggleSearchFieldVisible }),
  /** An empty text clears the hits. Without a text, the search ends. */
  updateSearchText: (text?: string) => action(types.updateSearchText, text),
  updateSearchData: (positions: readonly number[]) => action(types.updateSearchData, positions),
  updateSearchIndex: (index: number) => action(types.updateSearchIndex, index),
  updateSearchProgress: (value: boolean) => action(types.updateSearchProgress, value),

  /**
   * Adds a message to those that wait for their dialog. With `removeMessage`, replaces them by a list, or removes them
   * if there is none.
   */
  updateNotificationMessages: (
    messageBody?: NotificationMessage | readonly NotificationMessage[],
    removeMessage = false,
  ) => action(types.updateNotificationMessages, { messageBody, removeMessage }),
  /** Whether the message of a notification is read aloud. */
  updateReadOutForMessage: (flag = false) => action(types.readOutLoud, flag),
  updatePushNotificationMessage: (payload: MessagingState['pushNotificationMessage']) =>
    action(types.notificationMessagePayload, payload),
  /** With `showLoader`, the main screen ignores touches until the page of a tapped push is open. */
  updateNotificationLoader: (info: MessagingState['pushNotificationInfo']) =>
    action(types.notificationLoaderStatus, info),
};
