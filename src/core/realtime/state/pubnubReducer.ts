import type { UnknownAction } from 'redux';

export interface PubnubState {
  token?: string;
  channelInfo?: { securityToken?: string; [field: string]: unknown };
  persistentChannelInfo?: { securityToken?: string; [field: string]: unknown };
}

export const pubnubStartState: PubnubState = {};

export function pubnubReducer(
  state: PubnubState | undefined = pubnubStartState,
  _action: UnknownAction,
): PubnubState {
  return state;
}
