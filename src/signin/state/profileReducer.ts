import type { UnknownAction } from 'redux';
import { ProfileTypes } from './profileActions';

export interface ProfileState {
  /** Whether the card with the sign-out button is open. */
  showProfileCard: boolean;
  /** Whether the sign-out dialog is open, and sends the queue. */
  isSendingQueueRequest: boolean;
  isErrorInSendingQueueRequest: boolean;
  /** Batches sent so far, and how many there are. */
  queueRequestCount: number;
  totalQueueLength: number;
  /** The share of the queue that is sent: the numbers 0 and 1 at the ends, a text such as "0.4" in between. */
  queueRequestProgress: number | string;
}

export const profileStartState: ProfileState = {
  showProfileCard: false,
  isSendingQueueRequest: false,
  isErrorInSendingQueueRequest: false,
  queueRequestCount: 0,
  totalQueueLength: 0,
  queueRequestProgress: 0,
};

type ProfileAction =
  | {
      type: typeof ProfileTypes.setSignOutCardViewState | typeof ProfileTypes.showQueueRequestDialog;
      payload: boolean;
    }
  | { type: typeof ProfileTypes.updateRequestCount; totalQueueLength: number }
  | { type: typeof ProfileTypes.updateQueueProgress; isFailed: boolean }
  | { type: typeof ProfileTypes.resetSignoutStates | typeof ProfileTypes.onTryAgain };

export function profileReducer(
  state: ProfileState | undefined = profileStartState,
  unknownAction: UnknownAction,
): ProfileState {
  const action = unknownAction as ProfileAction;
  switch (action.type) {
    case ProfileTypes.setSignOutCardViewState:
      return { ...state, showProfileCard: action.payload };
    case ProfileTypes.showQueueRequestDialog:
      return { ...state, isSendingQueueRequest: action.payload };
    case ProfileTypes.updateRequestCount:
      return action.totalQueueLength === 0
        ? { ...state, totalQueueLength: 1, queueRequestProgress: 1, queueRequestCount: 1 }
        : // Counted anew before every batch, without what is sent already.
          { ...state, totalQueueLength: state.queueRequestCount + action.totalQueueLength };
    case ProfileTypes.updateQueueProgress: {
      if (action.isFailed && state.isSendingQueueRequest) {
        return { ...state, isErrorInSendingQueueRequest: true };
      }
      if (state.totalQueueLength === 0) return state;
      const queueRequestCount = state.queueRequestCount + 1;
      const queueRequestProgress = (queueRequestCount / state.totalQueueLength).toFixed(1);
      return { ...state, queueRequestCount, queueRequestProgress };
    }
    case ProfileTypes.resetSignoutStates:
      return { ...profileStartState, showProfileCard: state.showProfileCard };
    case ProfileTypes.onTryAgain: {
      const { showProfileCard, isSendingQueueRequest } = state;
      return { ...profileStartState, showProfileCard, isSendingQueueRequest };
    }
    default:
      return state;
  }
}
