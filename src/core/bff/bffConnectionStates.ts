export type BffConnectionState = 'IDLE' | 'SENDING' | 'NO_BFF_CONNECTION' | 'NO_NETWORK_CONNECTION';

interface BffConnectionStates {
  readonly idle: 'IDLE';
  readonly sending: 'SENDING';
  readonly noBFFConnection: 'NO_BFF_CONNECTION';
  readonly noNetworkConnection: 'NO_NETWORK_CONNECTION';
  /** True while the last requests go out at sign-out; the sign-out dialog clears it. */
  isSendingQueueRequestOnLogout: boolean;
}

export const bffConnectionStates: BffConnectionStates = {
  idle: 'IDLE',
  sending: 'SENDING',
  noBFFConnection: 'NO_BFF_CONNECTION',
  noNetworkConnection: 'NO_NETWORK_CONNECTION',
  isSendingQueueRequestOnLogout: false,
};
