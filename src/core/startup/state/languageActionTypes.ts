export const languageActionTypes = {
  setLanguage: 'SET_LANGUAGE',
  updateLanguageSelection: 'UPDATE_LANGUAGE_SELECTION',
  updatePreviouslySelectedLanguage: 'UPDATE_PREVIOUSLY_SELECTED_LANGUAGE',
} as const;
