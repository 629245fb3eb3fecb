import { isLanguageCode, type LanguageChoice, languageConstantType, languageObject } from './languageObject';

/** The language with that code or that English name. */
export function getCurrentLanguage(codeOrLabel: string): LanguageChoice | undefined {
  if (isLanguageCode(codeOrLabel)) return { key: codeOrLabel, label: languageObject[codeOrLabel] };
  const name = codeOrLabel.toLowerCase();
  return languageConstantType.find(({ label }) => label.toLowerCase() === name);
}
