import type { UnknownAction } from 'redux';

export interface ConversationsState {
  user?: { token?: string; password?: string; [field: string]: unknown };
}

export const conversationsStartState: ConversationsState = {};

export function conversationsReducer(
  state: ConversationsState | undefined = conversationsStartState,
  _action: UnknownAction,
): ConversationsState {
  return state;
}
