import { awaitDuties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import type { i18n } from '../i18n';
import type { LanguageAction, PreviousLanguageDetails } from './languageReducer';
import { languageActionTypes as types } from './languageReducer';

const logFailure = (error: unknown) =>
  logger.warn(LogFeatures.GENERAL, 'languageActions | texts not changed', String(error));

export const languageActions = {
  /**
   * Sets the language, and fetches the texts of the activities in it; with a translator the app's own texts as well.
   */
  setLanguage:
    (code = 'en', translator?: typeof i18n): AppThunk =>
    (dispatch) => {
      dispatch({ type: types.setLanguage, payload: { language: code } } satisfies LanguageAction);
      awaitDuties()
        .then(({ changeWorkflowLanguage }) => changeWorkflowLanguage(code))
        .catch(logFailure);
      translator?.changeLanguage(code).catch(logFailure);
    },
  /** Opens or closes the list of languages; a label becomes the name of the language in use. */
  updateLanguageSelection: (label?: string, showCard = false) =>
    ({
      type: types.updateLanguageSelection,
      payload: showCard,
      languageSelected: label,
    }) satisfies LanguageAction,
  updatePreviouslySelectedLanguage: (details: PreviousLanguageDetails) =>
    ({ type: types.updatePreviouslySelectedLanguage, payload: details }) satisfies LanguageAction,
};
