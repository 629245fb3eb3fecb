/** For tests: the languages that the system was told of. */
export const toldLanguages: string[] = [];

export const LanguageHelper = {
  setLanguage(code: string): void {
    toldLanguages.push(code);
  },
};
