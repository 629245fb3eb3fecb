import type { UnknownAction } from 'redux';

export interface ProfileState {
  totalQueueLength: number;
}

export const profileStartState: ProfileState = { totalQueueLength: 0 };

export function profileReducer(
  state: ProfileState | undefined = profileStartState,
  _action: UnknownAction,
): ProfileState {
  return state;
}
