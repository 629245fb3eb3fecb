import type { BffConnectionState } from '../bffConnectionStates';

export const bffActionTypes = {
  setConnectionState: 'SET_CONNECTION_STATE_BFF',
  setHasMessagesInQueue: 'SET_HAS_MESSAGES_IN_QUEUE',
  setHasDueMessages: 'SET_HAS_DUE_MESSAGES',
  setPendingUnlinkRequest: 'SET_PENDING_UNLINK_REQUEST',
  setLastSavedRequest: 'SET_LAST_SAVED_REQUEST',
} as const;

/** The states of the connection that the store knows. That requests are just being sent is not one of them. */
export type ReportedConnectionState = Exclude<BffConnectionState, 'SENDING'>;

export const bffActions = {
  setHasMessagesInQueue: (flag: boolean) => ({ type: bffActionTypes.setHasMessagesInQueue, payload: flag }),
  setHasDueMessages: (flag: boolean) => ({ type: bffActionTypes.setHasDueMessages, payload: flag }),
  setConnectionState: (state: ReportedConnectionState) => ({
    type: bffActionTypes.setConnectionState,
    payload: state,
  }),
  setLastSavedRequest: (id: number) => ({ type: bffActionTypes.setLastSavedRequest, payload: id }),
  /** `request` is the JSON text of the unlink request that could not be sent; absent clears it. */
  setPendingUnlinkRequest: (request?: string) => ({
    type: bffActionTypes.setPendingUnlinkRequest,
    payload: request,
  }),
};

export type BffAction = ReturnType<(typeof bffActions)[keyof typeof bffActions]>;
