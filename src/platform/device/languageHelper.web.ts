/** The browser hyphenates, checks spelling and reads aloud in the language of the page. */
export const LanguageHelper = {
  setLanguage(code: string): void {
    document.documentElement.lang = code;
  },
};
