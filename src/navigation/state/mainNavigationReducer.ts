import type { UnknownAction } from 'redux';

export type MainNavigationState = Record<string, unknown>;

export const mainNavigationStartState: MainNavigationState = {};

export function mainNavigationReducer(
  state: MainNavigationState | undefined = mainNavigationStartState,
  _action: UnknownAction,
): MainNavigationState {
  return state;
}
