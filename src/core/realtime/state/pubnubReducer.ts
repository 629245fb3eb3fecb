import type { UnknownAction } from 'redux';
import { type AuthAction, auth0ActionTypes } from '@/signin/state/authActions';
import {
  type ChannelInfo,
  type PubnubAction,
  type PubnubChannelState,
  pubnubStates,
  pubnubActionTypes as types,
} from './pubnubActions';

/** The slice outlasts a sign-out: only with its channels can the pushes of the former vehicle be called off. */
export interface PubnubState {
  /** The channel of this installation. */
  channelInfo?: ChannelInfo;
  /** The channel that all devices of the vehicle share. */
  persistentChannelInfo?: ChannelInfo;
  /** The vehicles whose channels these are. */
  channelVehicleId?: string;
  persistentChannelVehicleId?: string;
  pubnubState: PubnubChannelState;
  /** Whether the real-time client is connected, by its last report. */
  pubnubConnectedState: boolean;
  /** The address for pushes to this device. */
  token?: string;
}

export const pubnubStartState: PubnubState = {
  pubnubState: pubnubStates.not_subscribed,
  pubnubConnectedState: false,
};

export function pubnubReducer(
  state: PubnubState | undefined = pubnubStartState,
  unknownAction: UnknownAction,
): PubnubState {
  const action = unknownAction as PubnubAction | AuthAction;
  switch (action.type) {
    case types.updateSubscribeStatus:
      return { ...state, pubnubState: action.payload };
    case types.setChannelInfo:
      return action.payload.isPersistent
        ? {
            ...state,
            persistentChannelInfo: action.payload,
            persistentChannelVehicleId: action.vehicleId,
            pubnubState: pubnubStates.authenticated,
          }
        : { ...state, channelInfo: action.payload, channelVehicleId: action.vehicleId };
    case types.setPubnubConnectedState:
      return state.pubnubConnectedState === action.payload
        ? state
        : { ...state, pubnubConnectedState: action.payload };
    case types.updateRegistrationToken:
      return { ...state, token: action.payload };
    case auth0ActionTypes.setForceLogoutData:
      return { ...state, pubnubState: pubnubStates.not_subscribed };
    default:
      return state;
  }
}
