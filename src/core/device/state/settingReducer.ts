import type { UnknownAction } from 'redux';

export interface SettingState {
  activeTheme: string;
  usersImageList: unknown[];
}

export const settingStartState: SettingState = {
  activeTheme: 'Light mode',
  usersImageList: [],
};

export function settingReducer(
  state: SettingState | undefined = settingStartState,
  _action: UnknownAction,
): SettingState {
  return state;
}
