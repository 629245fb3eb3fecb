import type { UnknownAction } from 'redux';

export type MessagingState = Record<string, unknown>;

export const messagingStartState: MessagingState = {};

export function messagingReducer(
  state: MessagingState | undefined = messagingStartState,
  _action: UnknownAction,
): MessagingState {
  return state;
}
