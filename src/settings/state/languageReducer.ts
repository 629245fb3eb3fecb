import type { UnknownAction } from 'redux';

export interface LanguageState {
  language: string;
}

export const languageStartState: LanguageState = { language: 'en' };

export function languageReducer(
  state: LanguageState | undefined = languageStartState,
  _action: UnknownAction,
): LanguageState {
  return state;
}
