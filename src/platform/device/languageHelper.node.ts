/** For tests: the languages that were reported to the system. */
export const toldLanguages: string[] = [];

export const LanguageHelper = {
  setLanguage(code: string): void {
    toldLanguages.push(code);
  },
};
