import { languageActionTypes } from '../../../settings/state/languageActionTypes';
import type { LanguageAction } from '../../../settings/state/languageReducer';
import type { AppThunk } from '../../store/AppStore';

/** Opens or closes the list of languages. */
export const showLanguages =
  (isOpen: boolean): AppThunk =>
  (dispatch, getState) => {
    const type = languageActionTypes.updateLanguageSelection;
    const languageSelected = getState().language.activeLanguage;
    dispatch({ type, payload: isOpen, languageSelected } satisfies LanguageAction);
  };
