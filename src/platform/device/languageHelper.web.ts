/** The language of the page, by which the browser hyphenates, checks spelling and reads aloud. */
export const LanguageHelper = {
  setLanguage(code: string): void {
    document.documentElement.lang = code;
  },
};
