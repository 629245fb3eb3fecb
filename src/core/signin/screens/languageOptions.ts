import type { i18n } from '@/core/startup/i18n';

export interface LanguageOption {
  key: string;
  label: string;
}

/** The languages that the driver can choose from, by their names in the language in use. */
export function languageOptions(t: typeof i18n.t): LanguageOption[] {
  const options: LanguageOption[] = [];
  for (let index = 0; ; index += 1) {
    const [key, label] = englishOptions[index] ?? ['', ''];
    const option = {
      key: t(`setting.languageOptions.${index}.key`, key),
      label: t(`setting.languageOptions.${index}.label`, label),
    };
    if (!option.key) return options;
    options.push(option);
  }
}

const englishOptions: readonly (readonly [key: string, label: string])[] = [
  ['en', 'English'],
  ['nl', 'Dutch'],
  ['de', 'German'],
  ['ar', 'Arabic'],
  ['bg', 'Bulgarian'],
  ['es', 'Spanish'],
  ['fr', 'French'],
  ['cs', 'Czech'],
  ['it', 'Italian'],
  ['da', 'Danish'],
  ['et', 'Estonian'],
  ['fi', 'Finnish'],
  ['hr', 'Croatian'],
  ['hu', 'Hungarian'],
  ['lt', 'Lithuanian'],
  ['pl', 'Polish'],
  ['lv', 'Latvian'],
  ['no', 'Norwegian'],
  ['pt', 'Portuguese'],
  ['ro', 'Romanian'],
  ['ru', 'Russian'],
  ['sk', 'Slovak'],
  ['sl', 'Slovenian'],
  ['sr', 'Serbian'],
  ['sv', 'Swedish'],
  ['tr', 'Turkish'],
  ['uk', 'Ukrainian'],
];
