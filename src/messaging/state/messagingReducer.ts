import type { UnknownAction } from 'redux';

export interface MessagingState {
  /** Unread messages. */
  newMessages: number;
  toggleSearchIsVisible: boolean;
  searchText?: string;
  /** A pushed message is on its way to its page. */
  pushNotificationInfo?: { showLoader?: boolean } | false;
  [field: string]: unknown;
}

export const messagingStartState: MessagingState = { newMessages: 0, toggleSearchIsVisible: false };

export function messagingReducer(
  state: MessagingState | undefined = messagingStartState,
  _action: UnknownAction,
): MessagingState {
  return state;
}
