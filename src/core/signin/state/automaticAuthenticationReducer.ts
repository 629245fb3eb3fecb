import type { UnknownAction } from 'redux';

export type AutomaticAuthenticationState = Record<string, unknown>;

export const automaticAuthenticationStartState: AutomaticAuthenticationState = {};

export function automaticAuthenticationReducer(
  state: AutomaticAuthenticationState | undefined = automaticAuthenticationStartState,
  _action: UnknownAction,
): AutomaticAuthenticationState {
  return state;
}
