import type { UnknownAction } from 'redux';

export const languageActionTypes = {
  setLanguage: 'SET_LANGUAGE',
  updateLanguageSelection: 'UPDATE_LANGUAGE_SELECTION',
  updatePreviouslySelectedLanguage: 'UPDATE_PREVIOUSLY_SELECTED_LANGUAGE',
} as const;

/** The language before the last change, to which the driver can return. */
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
  | { type: typeof languageActionTypes.setLanguage; payload: { language: string } }
  | { type: typeof languageActionTypes.updateLanguageSelection; payload: boolean; languageSelected?: string }
  | { type: typeof languageActionTypes.updatePreviouslySelectedLanguage; payload: PreviousLanguageDetails };

const languageStartState: LanguageState = {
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
    case languageActionTypes.setLanguage:
      return { ...state, language: action.payload.language };
    case languageActionTypes.updateLanguageSelection:
      return {
        ...state,
        showLanguageSelectionCard: action.payload,
        activeLanguage: action.languageSelected || state.activeLanguage,
      };
    case languageActionTypes.updatePreviouslySelectedLanguage:
      return { ...state, previousLanguageDetails: action.payload };
    default:
      return state;
  }
}
