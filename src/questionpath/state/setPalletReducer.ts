import type { UnknownAction } from 'redux';

export type SetPalletState = Record<string, unknown>;

export const setPalletStartState: SetPalletState = {};

export function setPalletReducer(
  state: SetPalletState | undefined = setPalletStartState,
  _action: UnknownAction,
): SetPalletState {
  return state;
}
