/** How far the backend has opened the vehicle's channels for this device. */
export const pubnubStates = {
  not_subscribed: 'not_subscribed',
  authenticated: 'authenticated',
  feature_subscribed: 'feature_subscribed',
} as const;

export type PubnubChannelState = keyof typeof pubnubStates;

/**
 * A channel as the backend has granted it. All fields are sent back to the backend, even those that the app does not
 * use.
 */
export interface ChannelInfo {
  channel?: string;
  subKey?: string;
  securityToken?: string;
  isPersistent?: boolean;
  [field: string]: unknown;
}

export const pubnubActionTypes = {
  updateSubscribeStatus: 'UPDATE_SUBSCRIBE_STATUS',
  setChannelInfo: 'SET_CHANNEL_INFO',
  setPubnubConnectedState: 'SET_PUBNUB_CONNECTED_STATE',
  updateRegistrationToken: 'UPDATE_REGISTRATION_TOKEN',
} as const;

export const pubnubActions = {
  updateSubscribeStatus: (state: PubnubChannelState) => ({
    type: pubnubActionTypes.updateSubscribeStatus,
    payload: state,
  }),
  /** `vehicleId` is the vehicle for which the channel was asked. */
  setChannelInfo: (info: ChannelInfo, vehicleId?: string) => ({
    type: pubnubActionTypes.setChannelInfo,
    payload: info,
    vehicleId,
  }),
  setPubnubConnectedState: (flag: boolean) => ({
    type: pubnubActionTypes.setPubnubConnectedState,
    payload: flag,
  }),
  updateRegistrationToken: (token: string) => ({
    type: pubnubActionTypes.updateRegistrationToken,
    payload: token,
  }),
};

export type PubnubAction = ReturnType<(typeof pubnubActions)[keyof typeof pubnubActions]>;
