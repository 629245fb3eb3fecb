import type { UnknownAction } from 'redux';
import { languageActionTypes as types } from './languageActionTypes';

/** What the driver can take back after a change of the language. */
export interface PreviousLanguageDetails {
  snackbarText?: string;
  undoText?: string;
  /** The code of the language before the change. */
  language?: string;
}

export interface LanguageState {
  /** The code of the language; the backend answers in it. */
  language: string;
  /** The list of languages on the sign-in page is open. */
  showLanguageSelectionCard: boolean;
  /** The name of the language. */
  activeLanguage: string;
  previousLanguageDetails: PreviousLanguageDetails;
}

export type LanguageAction =
  | { type: typeof types.setLanguage; payload: { language: string } }
  | { type: typeof types.updateLanguageSelection; payload: boolean; languageSelected?: string }
  | { type: typeof types.updatePreviouslySelectedLanguage; payload: PreviousLanguageDetails };

export const languageStartState: LanguageState = {
  language: 'en',
  showLanguageSelectionCard: false,
  activeLanguage: 'English',
  previousLanguageDetails: {},
};

export function languageReducer(
  state: LanguageState | undefined = languageStartState,
  unknownAction: UnknownAction,
): LanguageState {
  const action = unknownAction as LanguageAction;
  switch (action.type) {
    case types.setLanguage:
      return { ...state, language: action.payload.language };
    case types.updateLanguageSelection:
      return {
        ...state,
        showLanguageSelectionCard: action.payload,
        activeLanguage: action.languageSelected || state.activeLanguage,
      };
    case types.updatePreviouslySelectedLanguage:
      return { ...state, previousLanguageDetails: action.payload };
    default:
      return state;
  }
}
