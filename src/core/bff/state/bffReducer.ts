import type { UnknownAction } from 'redux';
import { deviceActionTypes } from '@/core/device/state/deviceReducer';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { BFFClient } from '../BFFClient';
import { bffConnectionStates } from '../bffConnectionStates';
import { driverIdOf } from '../driverIdOf';
import { type BffAction, bffActionTypes, type ReportedConnectionState } from './bffActions';

export interface BffState {
  connectionState?: ReportedConnectionState;
  /** Whether requests of the current driver wait, including those that the backend fails on. */
  hasMessagesInQueue: boolean;
  /**
   * Whether some of the waiting requests go out as soon as the backend can be reached. The others are set aside, for up
   * to two days.
   */
  hasDueMessages: boolean;
  /** Seconds since 1970 at which the network or the vehicle's communication unit was last lost. */
  lastConnectionTime?: number;
  /** JSON text of an unlink request that sign-out was unable to send. */
  pendingUnlinkRequest?: string;
  /** The queue's id of the last request that belongs to the steps which this state contains. */
  lastSavedRequest?: number;
}

export const bffStartState: BffState = {
  hasMessagesInQueue: false,
  hasDueMessages: false,
};

type HeardAction =
  | BffAction
  | { type: typeof deviceActionTypes.setConnectionState; isConnected?: boolean | null; payload?: number }
  | {
      type: typeof deviceActionTypes.setComUnitConnectionState;
      payload: { connectedState?: boolean; timestamp?: number };
    }
  | {
      type: typeof auth0ActionTypes.setTokens;
      payload: { user?: Record<string, unknown> & { sub?: string } };
    }
  | { type: typeof auth0ActionTypes.logout };

/** Also passes network changes, new tokens and sign-outs on to the client, which then dispatches nothing at once. */
export function bffReducer(
  state: BffState | undefined = bffStartState,
  unknownAction: UnknownAction,
): BffState {
  const action = unknownAction as HeardAction;
  switch (action.type) {
    case deviceActionTypes.setConnectionState: {
      const connectionState = action.isConnected
        ? bffConnectionStates.idle
        : bffConnectionStates.noNetworkConnection;
      BFFClient.setConnectionState(connectionState, true);
      return { ...state, connectionState, lastConnectionTime: action.payload };
    }
    case auth0ActionTypes.setTokens:
      BFFClient.setUserId(driverIdOf(action.payload.user), action.payload.user?.sub);
      return state;
    case auth0ActionTypes.logout:
      BFFClient.setUserId(undefined);
      return state;
    case bffActionTypes.setConnectionState:
      return { ...state, connectionState: action.payload };
    case bffActionTypes.setHasMessagesInQueue:
      return { ...state, hasMessagesInQueue: action.payload };
    case bffActionTypes.setHasDueMessages:
      return { ...state, hasDueMessages: action.payload };
    case deviceActionTypes.setComUnitConnectionState:
      return action.payload.connectedState
        ? state
        : { ...state, lastConnectionTime: action.payload.timestamp };
    case bffActionTypes.setPendingUnlinkRequest:
      return { ...state, pendingUnlinkRequest: action.payload };
    case bffActionTypes.setLastSavedRequest:
      return { ...state, lastSavedRequest: action.payload };
    default:
      return state;
  }
}
