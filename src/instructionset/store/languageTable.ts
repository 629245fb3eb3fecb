/**
 * The codes of each language in the interface and in the instruction set. The position in this list is stored in every
 * driver's database, so new languages go to the end. Position 0 stands for no language.
 */
export const supportedLanguageCodes: readonly (readonly [string, string])[] = [
  ['und', 'und'],
  ['en', 'eng'],
  ['nl', 'nld'],
  ['ar', 'ara'],
  ['bg', 'bul'],
  ['cs', 'ces'],
  ['da', 'dan'],
  ['de', 'deu'],
  ['es', 'spa'],
  ['et', 'est'],
  ['fi', 'fin'],
  ['fr', 'fra'],
  ['hr', 'hrv'],
  ['hu', 'hun'],
  ['it', 'ita'],
  ['lt', 'lit'],
  ['lv', 'lav'],
  ['no', 'nor'],
  ['pl', 'pol'],
  ['pt', 'por'],
  ['ro', 'ron'],
  ['ru', 'rus'],
  ['sk', 'slk'],
  ['sl', 'slv'],
  ['sr', 'srp'],
  ['tr', 'tur'],
  ['uk', 'ukr'],
  ['sv', 'swe'],
];

export const englishLanguageId = 1;

/** All three-letter codes of the languages. Some languages have two. */
const iso639_2_LanguageCodes: readonly string[] = [
  ...supportedLanguageCodes.map(([, code]) => code),
  ...['dut', 'cze', 'ger', 'fre', 'rum', 'slo'],
];

/** The id under which texts of the language are stored, or -1 for an unknown language. */
export function validLanguage(code: string): number {
  return supportedLanguageCodes.findIndex((codes) => codes.includes(code));
}

export function is_ISO_639_2_LanguageCode(code: string): boolean {
  return code.length === 3 && iso639_2_LanguageCodes.includes(code);
}
