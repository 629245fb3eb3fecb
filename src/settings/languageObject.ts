/** The languages of the app by code, with their English names. */
export const languageObject = {
  en: 'English',
  ar: 'Arabic',
  da: 'Danish',
  de: 'German',
  et: 'Estonian',
  es: 'Spanish',
  fr: 'French',
  hr: 'Croatian',
  it: 'Italian',
  lv: 'Latvian',
  lt: 'Lithuanian',
  hu: 'Hungarian',
  nl: 'Dutch',
  no: 'Norwegian',
  pl: 'Polish',
  pt: 'Portuguese',
  ro: 'Romanian',
  sk: 'Slovak',
  sl: 'Slovenian',
  fi: 'Finnish',
  sv: 'Swedish',
  tr: 'Turkish',
  cs: 'Czech',
  bg: 'Bulgarian',
  ru: 'Russian',
  sr: 'Serbian',
  uk: 'Ukranian',
} as const;

export type LanguageCode = keyof typeof languageObject;

interface LanguageChoice {
  key: string;
  label: string;
}

const languageConstantType: readonly LanguageChoice[] = Object.entries(languageObject).map(
  ([key, label]) => ({ key, label }),
);

export const isLanguageCode = (text: string): text is LanguageCode => Object.hasOwn(languageObject, text);

/** The language with this code or English name. */
export function getCurrentLanguage(codeOrLabel: unknown): LanguageChoice | undefined {
  if (typeof codeOrLabel !== 'string') return undefined;
  if (isLanguageCode(codeOrLabel)) return { key: codeOrLabel, label: languageObject[codeOrLabel] };
  const name = codeOrLabel.toLowerCase();
  return languageConstantType.find(({ label }) => label.toLowerCase() === name);
}

/** For example "Deutsch (German)", so that people who cannot read the present language find their own. */
export const withEnglishName = ({ key, label }: LanguageChoice): string =>
  `${label} (${isLanguageCode(key) ? languageObject[key] : key})`;
