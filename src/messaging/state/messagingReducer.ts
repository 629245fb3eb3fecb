import type { UnknownAction } from 'redux';
import { auth0ActionTypes } from '@/core/signin/state/authActions';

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
  action: UnknownAction,
): MessagingState {
  switch (action.type) {
    case 'NOTIFICATION_LOADER_STATUS':
      return { ...state, pushNotificationInfo: action.payload as MessagingState['pushNotificationInfo'] };
    case auth0ActionTypes.logout:
      return messagingStartState;
    default:
      return state;
  }
}
