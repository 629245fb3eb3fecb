import { iso639_2_LanguageCodes, supportedLanguageCodes } from './languageTable';

/** The id under which texts of the language are stored, or -1 for a language that the app does not know. */
export function validLanguage(code: string): number {
  return supportedLanguageCodes.findIndex((codes) => codes.includes(code));
}

export function is_ISO_639_2_LanguageCode(code: string): boolean {
  return code.length === 3 && iso639_2_LanguageCodes.some((known) => known.localeCompare(code) === 0);
}
