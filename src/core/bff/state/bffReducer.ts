import type { UnknownAction } from 'redux';

export interface BffState {
  connectionState?: 'IDLE' | 'NO_BFF_CONNECTION' | 'NO_NETWORK_CONNECTION';
  hasMessagesInQueue: boolean;
  /** Seconds since 1970 at which the network or the vehicle's communication unit was last lost. */
  lastConnectionTime?: number;
  /** JSON text of an unlink request that sign-out was unable to send. */
  pendingUnlinkRequest?: string;
}

export const bffStartState: BffState = {
  hasMessagesInQueue: false,
};

export function bffReducer(state: BffState | undefined = bffStartState, _action: UnknownAction): BffState {
  return state;
}
