import { languageActionTypes } from '../../startup/state/languageActionTypes';
import type { LanguageAction } from '../../startup/state/languageReducer';
import type { AppThunk } from '../../store/AppStore';

/** Opens or closes the list of languages. */
export const showLanguages =
  (isOpen: boolean): AppThunk =>
  (dispatch, getState) => {
    const type = languageActionTypes.updateLanguageSelection;
    const languageSelected = getState().language.activeLanguage;
    dispatch({ type, payload: isOpen, languageSelected } satisfies LanguageAction);
  };
