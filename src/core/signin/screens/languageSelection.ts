import type { AppThunk } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';

interface LanguageSelection {
  /** The name of the language in use. */
  activeLanguage?: string;
  showLanguageSelectionCard?: boolean;
}

export const languageSelectionOf = ({ language }: RootState) =>
  language as RootState['language'] & LanguageSelection;

/** Opens or closes the list of languages. */
export const showLanguages =
  (isOpen: boolean): AppThunk =>
  (dispatch, getState) => {
    const { activeLanguage } = languageSelectionOf(getState());
    dispatch({ type: 'UPDATE_LANGUAGE_SELECTION', payload: isOpen, languageSelected: activeLanguage });
  };
