import type { MessagingState } from './messagingReducer';

/** What the main screen changes in text messaging. */
export const messagingActions = {
  /** Shows the search field, or hides it. */
  updateSearchFieldVisible: () => ({ type: 'SEARCH_FIELD' as const }),
  /** Without a text the search is over. */
  updateSearchText: (text?: string) => ({ type: 'UPDATE_SEARCH_TEXT' as const, payload: text }),
  /** Whether the messages are read to the driver when their page opens. */
  updateReadOutForMessage: (flag = false) => ({ type: 'READ_OUT_LOUD' as const, payload: flag }),
  /** With `showLoader` the main screen takes no touch until what a push message asked for is done. */
  updateNotificationLoader: (info: MessagingState['pushNotificationInfo']) => ({
    type: 'NOTIFICATION_LOADER_STATUS' as const,
    payload: info,
  }),
};
