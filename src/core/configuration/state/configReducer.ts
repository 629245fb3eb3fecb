import type { UnknownAction } from 'redux';
import type { Environment } from '../../environments/Environment';

export interface ConfigState {
  environment?: Environment;
}

export const configStartState: ConfigState = {};

export function configReducer(
  state: ConfigState | undefined = configStartState,
  _action: UnknownAction,
): ConfigState {
  return state;
}
